#pragma once
#include "Rules/ILocalClientPrefs.h"
#include "Store/IStoreModel.h"
#include "Text/Format.h"
#include "Trials/TrialsModel.h"

namespace Kvd::Features::Trials::Presentation {

// Remembers on this device what the player has seen of the trials, and derives the badges from that.
class TrialsUIModel final {
public:
    TrialsUIModel(
        std::shared_ptr<ILocalClientPrefs> prefs, std::shared_ptr<MetaModel> meta, std::shared_ptr<IStoreModel> store)
        : _prefs(std::move(prefs)), _meta(std::move(meta)), _model(_meta->Get<TrialsModel>()),
          _store(std::move(store)) {}

    bool isBadgeVisible() const;
    bool HasSectorWithClaimableRewards(TrialsChapterId chapter) const;
    // Returns whether an unlocked chapter is unvisited or has a reward to claim.
    bool HasSomethingNew(TrialsChapterId chapter) const;

    // Each period's copy of a weekly chapter has its own id, so it starts unvisited.
    bool IsChapterVisited(TrialsChapterId chapter) const { return _prefs->GetInt(KeyOf(chapter), -1) == chapter.id; }
    void SetChapterVisited(TrialsChapterId chapter) const;
    bool IsFeatureVisited() const { return _prefs->GetBool(KeyFeatureVisited); }
    void SetFeatureVisited() const;

private:
    static constexpr const char* KeyFeatureVisited = "trialsFeatureVisited";

    String KeyOf(TrialsChapterId chapter) const {
        return Format("chapter_index_of_{0}", _model.rules.GetChapterRef(chapter)->id);
    }

    std::shared_ptr<ILocalClientPrefs> _prefs;
    std::shared_ptr<MetaModel> _meta;
    const TrialsModel& _model;
    std::shared_ptr<IStoreModel> _store;
};

} // namespace Kvd::Features::Trials::Presentation
