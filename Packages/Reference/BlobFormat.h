#pragma once

// What the reader and the writer of blobs must agree on, besides the order of things.
namespace Kvd::Reference {

constexpr int64_t FormatVersion = 0xBA0C9BE120AD017D;

// The number of a record or text that is absent, and the count of an absent container.
constexpr int32_t None = -1;

// A record begins with the number of its class and four bytes that mean nothing.
constexpr int64_t RecordHeaderSize = 8;

constexpr uint32_t DecimalSign = 0x80000000;
constexpr int DecimalScaleShift = 16;

constexpr int64_t NanosecondsPerTick = 100;

} // namespace Kvd::Reference
