// The cheats for the player's state, the clock, the server's templates and the developers' displays.
#include "Clocks/TimeManager.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "MetaCheats/CheatTemplatesModel.h"
#include "MetaCheats/CheatsModel.h"
#include "MetaCheats/LoggerCollectionViewModel.h"
#include "MetaCheats/MetaCheats.h"
#include "Overlays/Overlays.h"
#include "Records/Currencies.h"
#include "Regions/RegionsRules.h"
#include "Server/NewTransport/EnvironmentState.h"
#include "Settings/LocalClientPrefs.h"
#include "Shell/Common/Hints.h"
#include "Shell/Common/SecretPageLauncherViewModel.h"
#include "Shell/Dialogs/SoftRestart.h"
#include "Text/Format.h"

namespace Kvd::Fyr::Meta {

namespace {

using Cheats::CheatBuilder;
using Cheats::CheatItems;
using Features::CheatTemplates::Model::CheatTemplatesModel;
using Features::Meta::Cheats::CheatsModel;
using Jub::DI::IScope;

const MetaCheatsFolder playerCheats("Player", [](IScope& meta, const String& path, CheatItems& items) {
    const auto model = meta.Resolve<CheatsModel>();
    std::vector<Ref<InventoryRef>> givable;
    for (const Ref<InventoryRef> item : meta.Resolve<IReference>()->GetAll<InventoryRef>())
        if (model->rules.CanGive(item)) givable.push_back(item);
    std::ranges::stable_partition(givable, [](Ref<InventoryRef> item) { return bool(item.As<CurrencyRef>()); });
    CheatBuilder::Configure("give-item", path)
        .AddParam<Ref<InventoryRef>>("item", givable.at(0), givable)
        .AddParam<int64_t>("count", 100)
        .AddTo(items, [model](Ref<InventoryRef> item, int64_t count) { model->Cheat_GiveItem(item, count); });
    CheatBuilder::Configure("complete-region", path)
        .WithUserInfo([&regions = meta.Resolve<MetaModel>()->rules.Get<RegionsRules>()] {
        return regions.GetCurrentCampaignRegionRef()->id.id;
    }).AddTo(items, [model] { model->Cheat_CompleteRegion(); });
    CheatBuilder::Configure("unlock-features", path).AddTo(items, [model] { model->Cheat_UnlockFeatures(); });
});

// Time only moves forward while the game runs. `--days-later` starts it at any date.
const MetaCheatsFolder timeCheats("Time", [](IScope& meta, const String& path, CheatItems& items) {
    const auto time = meta.Resolve<Kvd::Meta::TimeManager>();
    CheatBuilder::Configure("skip-hours", path)
        .AddParam<int32_t>("hours", 24)
        .WithUserInfo([time](int32_t) {
        return Format("It is {0}", time->utcTime());
    }).AddTo(items, [time, &meta](int32_t hours) {
        const TimeSpan offset = time->GetTimeOffset() + std::clamp(hours, 0, 100'000) * TimeSpan::Hour;
        if (hours < 1 || offset > 3650 * TimeSpan::Day)
            throw InvalidOperationException("Time moves only forward, by at most ten years in all.");
        time->SetTrustDeviceTime(true);
        time->SetTimeOffset(offset);
        meta.Resolve<MetaModel>()->UpdateWithServer().Detach();
    });
});

Async<> ShowTemplateNames(CheatTemplatesModel templates, ShowTextHint showHint) {
    const List<String> names = co_await templates.GetTemplates();
    showHint(names.IsEmpty() ? "There are no templates." : String::Join(", ", names));
}

Async<> ApplyTemplateAndRestart(CheatTemplatesModel templates, String name, DoSoftRestart restart) {
    co_await templates.ApplyTemplate(name);
    restart();
}

const MetaCheatsFolder templateCheats("Templates", [](IScope& meta, const String& path, CheatItems& items) {
    const CheatTemplatesModel templates(meta.Resolve<IServerProtocolTransport>());
    CheatBuilder::Configure("list", path).AddTo(items, [=, &meta] {
        RunCheat(meta, ShowTemplateNames(templates, *meta.Resolve<ShowTextHint>()));
    });
    if (*meta.Resolve<ServerProtocolType>() == ServerProtocolType::Offline) return; // it can keep none
    const auto named = [&](const char* command) {
        return CheatBuilder::Configure(command, path).AddParam<String>("name", "test");
    };
    named("apply").AddTo(items, [=, &meta](String name) {
        RunCheat(meta, ApplyTemplateAndRestart(templates, name, *meta.Resolve<DoSoftRestart>()));
    });
    named("create").AddTo(items, [=, &meta](String name) { RunCheat(meta, templates.CreateTemplate(name)); });
    named("delete").AddTo(items, [=, &meta](String name) { RunCheat(meta, templates.DeleteTemplate(name)); });
    CheatBuilder::Configure("delete-all", path).AddTo(items, [=, &meta] { RunCheat(meta, templates.DeleteAll()); });
});

const MetaCheatsFolder displayCheats("Display", [](IScope& meta, const String& path, CheatItems& items) {
    const auto settings = meta.Resolve<Ibo::LocalClientPersistentSettings>();
    CheatBuilder::Configure("frame-rate", path).AddParam("shown", true).AddTo(items, [settings](bool isShown) {
        settings->DebugDisplayEnabled.value(isShown);
    });
    CheatBuilder::Configure("monitors", path).AddParam("shown", true).AddTo(items, Roomfall::ShowMonitors);
    CheatBuilder::Configure("log", path).AddTo(items, [&meta] {
        const String path = Folders::Current().cache + "/log.txt"; // made for the first line
        const auto dialog =
            std::make_shared<Ibo::UI::Meta::LogDialogViewModel>(Files::Exists(path) ? Files::Read(path) : "");
        RunCheat(meta, meta.Resolve<Ibo::UI::Root::IRootViewModel>()->ShowDialog(dialog));
    });
    CheatBuilder::Configure("hidden-page", path).AddTo(items, [&meta] {
        RunCheat(meta, (*meta.Resolve<Ibo::UI::Meta::ShowSecretDialog>())({}));
    });
});

} // namespace

} // namespace Kvd::Fyr::Meta
