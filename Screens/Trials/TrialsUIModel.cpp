/*
 * Works out the trials badges from marks in the local prefs combined with the live chapter rules
 * and the store. The setters write a mark and then notify the meta model, because the prefs lie
 * outside it.
 */
#include "Screens/Trials/TrialsUIModel.h"

#include "Records/GameConfig.h"

namespace Kvd::Features::Trials::Presentation {

bool TrialsUIModel::isBadgeVisible() const {
    if (!_model.rules.IsFeatureAvailable()) return false;
    return !IsFeatureVisited() ||
           std::ranges::any_of(_model.rules.GetActiveChapters(), [this](auto id) { return HasSomethingNew(id); }) ||
           _store->IsNew(_meta->rules.configRef.trialsFeatureConfig->storeCategoryRef);
}

bool TrialsUIModel::HasSectorWithClaimableRewards(TrialsChapterId chapter) const {
    return std::ranges::any_of(_model.rules.GetSectors(chapter), [this](auto id) { return _model.CanClaimReward(id); });
}

bool TrialsUIModel::HasSomethingNew(TrialsChapterId chapter) const {
    return !_model.rules.IsChapterLocked(chapter) &&
           (!IsChapterVisited(chapter) || HasSectorWithClaimableRewards(chapter));
}

void TrialsUIModel::SetChapterVisited(TrialsChapterId chapter) const {
    // The key comes from the chapter's record and the value is its id. After id 7 is saved, a copy
    // of the same record with id 8 compares unequal, and its own visit overwrites the 7.
    _prefs->SetInt(KeyOf(chapter), chapter.id);
    _meta->NotifyChanged();
}

void TrialsUIModel::SetFeatureVisited() const {
    _prefs->SetBool(KeyFeatureVisited, true);
    _meta->NotifyChanged();
}

} // namespace Kvd::Features::Trials::Presentation
