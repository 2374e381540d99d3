#include "Files/Folders.h"
#include "FormerSaves/SaveWriter.h"
#include "Reference/RecordClasses.h"
#include "Saves/StateCodec.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

// With all features and the game's own static data.
TEST(FormerSaves, GoOnWithTodaysRules) {
    const std::shared_ptr<const IReference> reference = IReference::CreateFromCompressedStream(
        std::make_unique<FileSource>(Folders::FindContent() + "/StaticData.dfl"));
    // The first record of a class; none has the name of a class that is gone.
    const auto link = [&](const String& className) {
        for (const auto& known : Reference::RecordClasses())
            if (known.type->name == className)
                for (const Ref<EntityRef> record : reference->GetAll<EntityRef>())
                    if (TypeOf(*record).Is(*known.type)) return record->id.id;
        return className;
    };
    StateCodec codec(reference);
    for (const String& version : FormerVersions())
        for (const bool isLast : {false, true}) {
            SCOPED_TRACE(version.View());
            const std::shared_ptr<GameState> state = codec.Decode(SaveWriter(version, isLast, link).root.ToJson());
            PlayRules(state, reference, std::make_shared<TestClock>(), std::make_shared<IGameAnalytics>())
                .StartSession();
            const std::string json = codec.Encode(*state);
            EXPECT_EQ(codec.Encode(*codec.Decode(json)), json);
        }
}

} // namespace Kvd::Test
