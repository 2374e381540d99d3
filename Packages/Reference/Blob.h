#pragma once
#include "Files/ByteSource.h"
#include "Reference/EntityRef.h"
#include "Types/Map.h"

// Static data as it is stored: a version, then all records and all texts, each once. Records name their class, other
// records and texts by number. Numbers are little-endian.
namespace Kvd::Reference {

// Records by id, in the order of the blob.
using RecordMap = Map<EntityRefId, std::unique_ptr<EntityRef>>;

// Every link must lead to one of the records.
Bytes WriteBlob(std::span<const EntityRef* const> records);

// Reads records from a blob and sets its id, which is the MD5 of its bytes. The blob may come from anywhere: whatever
// is wrong with it is an InvalidDataException, and reading takes no more memory than its size allows for.
RecordMap ReadBlob(ByteSource& blob, String& id);

} // namespace Kvd::Reference
