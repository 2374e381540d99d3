#pragma once
#include "Timeline/Director.h"

namespace Kvd::Features::Gameplay::Tutorial::Runtime::Components {

// The five scenes of the tutorial match. A scene counts as completed from its end until it is started again.
struct ITutorialCutScenesView {
    virtual ~ITutorialCutScenesView() = default;

    virtual void StartIntro() = 0;
    virtual void SkipIntro() = 0;
    virtual bool IntroCompleted() const = 0;
    virtual void StartDash() = 0;
    virtual bool DashCompleted() const = 0;
    virtual void StartGates() = 0;
    virtual void StartGarbage() = 0;
    virtual void StartFinal() = 0;
    virtual bool FinalCompleted() const = 0;
};

struct TutorialCutScenesView final : Component, ITutorialCutScenesView {
    void StartIntro() override { Play(*intro, _isIntroCompleted); }
    void SkipIntro() override;
    bool IntroCompleted() const override { return _isIntroCompleted; }
    void StartDash() override { Play(*dash, _isDashCompleted); }
    bool DashCompleted() const override { return _isDashCompleted; }
    void StartGates() override { gates->Play(); }
    void StartGarbage() override { garbage->Play(); }
    void StartFinal() override { Play(*final, _isFinalCompleted); }
    bool FinalCompleted() const override { return _isFinalCompleted; }

    Handle<Engine::Director> intro, dash, gates, garbage, final;

private:
    void Awake() override;
    void OnDestroy() override { _subscriptions.Dispose(); }
    static void Play(Engine::Director& director, bool& isCompleted);

    bool _isIntroCompleted = false, _isDashCompleted = false, _isFinalCompleted = false;
    CompositeDisposable _subscriptions;
};
DESCRIBED(TutorialCutScenesView)

} // namespace Kvd::Features::Gameplay::Tutorial::Runtime::Components
