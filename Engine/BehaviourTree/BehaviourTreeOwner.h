#pragma once
#include "BehaviourTree/BehaviourNode.h"
#include "BehaviourTree/Blackboard.h"
#include "Scene/Component.h"

namespace Engine {

// Runs its own copy of a behaviour tree, once in each frame in which scaled time passes. A tree that ends starts again.
// Disabling the owner interrupts what is running. An error in a tick is reported with the tree's name, and stops it.
class BehaviourTreeOwner final : public Component, public IUpdate {
public:
    String tree;               // the content file that holds the root node
    bool ticksByItself = true; // otherwise only Tick runs it
    Blackboard blackboard;

    // Reads the tree, unless it has one. Throws an error that names the file.
    void Load();
    // Runs a tree that was built in code.
    void SetRoot(std::unique_ptr<BehaviourNode> root);

    // When a node throws, the tree stops, and an error that names the tree is thrown.
    void Tick();
    // A pause interrupts nothing.
    void Pause() { _isPaused = true; }
    void Resume() { _isPaused = false; }
    // Interrupts what is running and starts again, or stops; when called within a tick, at its end.
    void Restart();
    void Stop();
    // Returns the classes of the running nodes, from the root on; empty while nothing runs.
    String DescribeRunning() const { return _root ? _root->DescribeRunning() : ""; }

private:
    void Update() override;
    void OnEnable() override { Restart(); }
    void OnDisable() override { Stop(); }
    void ResetTree();

    std::unique_ptr<BehaviourNode> _root;
    bool _isPaused = false, _isStopped = false, _isTicking = false, _isResetDue = false, _isStartDue = true;
};
DESCRIBED(BehaviourTreeOwner)

} // namespace Engine
