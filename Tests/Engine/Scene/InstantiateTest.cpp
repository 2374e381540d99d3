#include "Scene/Instantiate.h"

#include "Types/Describe.h"

#include <gtest/gtest.h>

namespace {

struct Shape {
    virtual ~Shape() = default;
    int32_t sides = 0;
};
DESCRIBED(Shape)

struct Star : Shape {
    String name;
};
DESCRIBED(Star)

struct Link : Component {
    Handle<SceneObject> target;
    Handle<Link> other;
    List<Handle<Component>> all;
    std::unique_ptr<Shape> shape;
    std::shared_ptr<Shape> shared;
    Map<String, List<int32_t>> numbers = nullptr;
    Set<Handle<SceneObject>> set;
    std::optional<float> factor;
    int32_t untold = 1;
};
DESCRIBED(Link)

DESCRIBE(Shape, FIELDS(sides))
DESCRIBE(Star, BASE(Shape) FIELDS(name))
DESCRIBE(Link, BASE(Component) FIELDS(target, other, all, shape, shared, numbers, set, factor))

struct Plain : Component {};

} // namespace

TEST(Instantiate, CopiesDeepAndKeepsReferencesInside) {
    Application application;
    SceneObject original("original"), outside("outside");
    SceneObject& child = original.AddChild("child");
    Link &first = original.AddComponent<Link>(), &second = child.AddComponent<Link>();
    child.transform.localPosition({1, 2, 3});
    child.activeSelf(false);
    second.enabled(false);
    first.target = &outside;
    first.other = &second;
    first.all.Add(&second);
    first.all.Add(&first);
    second.target = &original;
    auto star = std::make_unique<Star>();
    star->name = "star";
    star->sides = 5;
    first.shape = std::move(star);
    first.shared = std::make_shared<Shape>();
    first.numbers = Map<String, List<int32_t>>();
    first.numbers.Add("a", {1, 2});
    first.set.Add(&child);
    first.factor = 2.5f;
    first.untold = 7;

    SceneObject& copy = Instantiate(original);
    Link &copied = *copy.GetComponent<Link>(), &copiedChild = *copy.Children()[0]->GetComponent<Link>();
    EXPECT_TRUE(copy.IsActive());
    EXPECT_FALSE(original.IsActive());
    EXPECT_EQ(copy.Children()[0]->transform.localPosition(), (Vector3{1, 2, 3}));
    EXPECT_FALSE(copy.Children()[0]->activeSelf() || copiedChild.enabled());
    EXPECT_EQ(copied.target.Get(), &outside);
    EXPECT_EQ(copied.other.Get(), &copiedChild);
    EXPECT_EQ(copied.all[0].Get(), &copiedChild);
    EXPECT_EQ(copied.all[1].Get(), &copied);
    EXPECT_EQ(copiedChild.target.Get(), &copy);
    EXPECT_NE(copied.shape, first.shape);
    EXPECT_EQ(dynamic_cast<Star&>(*copied.shape).name, "star");
    EXPECT_EQ(copied.shape->sides, 5);
    EXPECT_EQ(copied.shared, first.shared);
    EXPECT_EQ(copied.numbers.Get("a")[1], 2);
    EXPECT_TRUE(copiedChild.numbers == nullptr);
    EXPECT_TRUE(copied.set.Contains(Handle<SceneObject>(copy.Children()[0].get())));
    EXPECT_EQ(copied.factor, 2.5f);
    EXPECT_EQ(copied.untold, 1);

    original.AddComponent<Plain>();
    EXPECT_THROW(Instantiate(original), InvalidOperationException) << "a class that is not described can't be copied";
}

TEST(Instantiate, SpreadsManyCopiesOverFrames) {
    Application application;
    SceneObject original("original"), &parent = application.ActiveScene().Add("parent");
    for (int i = 0; i < 39; i++) original.AddChild("child");
    const auto copies = InstantiateAsync(&original, 5, &parent);
    EXPECT_EQ(parent.Children().size(), 3u);
    EXPECT_FALSE(copies.IsCompleted());
    application.RunFrame(0.01);
    ASSERT_EQ(copies.Result().size(), 5u);
    for (int i = 0; i < 5; i++) EXPECT_EQ(copies.Result()[i].Get(), parent.Children()[i].get());
    EXPECT_TRUE(InstantiateAsync(&original, 2).IsCompleted());

    CancellationSource stop;
    const auto abandoned = InstantiateAsync(&original, 5, &parent, stop.Token());
    stop.Cancel();
    application.RunFrame(0.01);
    EXPECT_TRUE(abandoned.IsCanceled());
    EXPECT_EQ(parent.Children().size(), 5u) << "nobody has the others";
}
