#pragma once
#include "Rules/MetaModel.h"

namespace Kvd::Ibo::UI::Meta {

// Paces the windows that advertise or ask. After a long break they wait for the next start, as the player first wants
// to see what became of what was his. Then those that have gathered come a few at a time.
class Invitations final {
public:
    explicit Invitations(std::shared_ptr<MetaModel> meta) : _meta(std::move(meta)) {}

    bool areWaiting() const;
    // Returns whether one more may open.
    bool mayOpen() const;
    // Returns whether one more may open, and counts it.
    bool TryOpen();

private:
    // Returns 0 after a start, and one more for each night that the game stays open.
    int64_t GetVisit() const;

    const std::shared_ptr<MetaModel> _meta;
    int64_t _visit = 0;
    int32_t _openedInVisit = 0;
};

} // namespace Kvd::Ibo::UI::Meta

using Kvd::Ibo::UI::Meta::Invitations;
