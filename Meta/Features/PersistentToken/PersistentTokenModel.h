#pragma once
#include "PersistentToken/PersistentTokenRules.h"
#include "Rules/Command.h"

namespace Kvd::Features::PersistentToken::Model {

// Tokens have no commands: they change only when a token item is given.
class PersistentTokenModel final : public FeatureModel<PersistentTokenRules, "persistentToken"> {
public:
    using FeatureModel::FeatureModel;
};

} // namespace Kvd::Features::PersistentToken::Model

using Kvd::Features::PersistentToken::Model::PersistentTokenModel;
