#pragma once

namespace Engine {

// A component that creates objects below its own, such as the bones of a model. A template reads its members and calls
// it as soon as it is added, so that the rest of the template can refer to those objects and add to them.
struct IBuildsChildren {
    virtual void BuildChildren() = 0;

protected:
    ~IBuildsChildren() = default;
};

} // namespace Engine
