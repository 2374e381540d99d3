#include "BehaviourTree/BehaviourTreeOwner.h"

#include "Scene/Application.h"
#include "Scene/AssetReader.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(BehaviourTreeOwner, BASE(Component) FIELDS(tree, ticksByItself))

void BehaviourTreeOwner::Load() {
    if (_root) return;
    const AuthoredFile file = ReadContent(tree);
    auto root = AssetReader(file).Read<std::unique_ptr<BehaviourNode>>(file.Root());
    try {
        if (!root) throw InvalidDataException("The tree has no root.");
        SetRoot(std::move(root));
    } catch (const InvalidDataException& error) {
        file.Fail(file.Root(), error.what());
    }
}

void BehaviourTreeOwner::SetRoot(std::unique_ptr<BehaviourNode> root) {
    root->Attach(*this);
    if (_root) _root->Reset();
    _root = std::move(root);
}

void BehaviourTreeOwner::Update() {
    if (ticksByItself && !_isPaused && Application::Get().GetTime().delta > 0) Guard([this] { Tick(); });
}

void BehaviourTreeOwner::Tick() {
    if (_isStopped || _isTicking) return;
    _isTicking = true;
    try {
        Load();
        if (std::exchange(_isStartDue, false)) _root->StartGraph();
        _root->Execute();
    } catch (const std::exception& error) {
        _isTicking = false;
        Stop();
        throw InvalidOperationException("The behaviour tree " + tree + " has failed: " + error.what());
    }
    _isTicking = false;
    if (_isResetDue) ResetTree();
}

void BehaviourTreeOwner::Restart() {
    _isStopped = _isPaused = false;
    _isStartDue = true;
    ResetTree();
}

void BehaviourTreeOwner::Stop() {
    _isStopped = true;
    ResetTree();
}

void BehaviourTreeOwner::ResetTree() {
    _isResetDue = _isTicking;
    if (_root && !_isTicking) _root->Reset();
}

} // namespace Engine
