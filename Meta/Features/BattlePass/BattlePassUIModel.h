#pragma once
#include "Rules/MetaModel.h"

namespace Kvd::BattlePass::Model {

class BattlePassUIModel {
public:
    explicit BattlePassUIModel(std::shared_ptr<MetaModel> meta) : _meta(std::move(meta)) {}

    // Returns whether the active pass has a reward or a quest to claim.
    bool isBadgeVisible() const;
    // Leaves out the quests of exchange events, which have their own screen.
    bool HasCompletedQuest() const;

private:
    std::shared_ptr<MetaModel> _meta;
};

} // namespace Kvd::BattlePass::Model

using Kvd::BattlePass::Model::BattlePassUIModel;
