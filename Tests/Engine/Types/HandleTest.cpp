#include "Types/Handle.h"

#include <gtest/gtest.h>

namespace {

struct IVisible {
    virtual ~IVisible() = default;
    int32_t alpha = 3;
};
struct Picture : EngineObject, IVisible {};

} // namespace

TEST(Handle, ReadsAsNoneOnceItsObjectIsGone) {
    auto picture = std::make_unique<Picture>();
    const Handle<Picture> handle = picture.get();
    const Handle<IVisible> visible = handle, same = picture.get();
    EXPECT_EQ(visible->alpha, 3);
    EXPECT_EQ(visible, same);
    EXPECT_NE(Picture().InstanceId(), picture->InstanceId());

    Picture other;
    other.alpha = 5;
    Handle<IVisible> redirected;
    static_cast<HandleBase&>(redirected) = visible.Redirect(other);
    EXPECT_EQ(redirected->alpha, 5);

    picture.reset();
    EXPECT_FALSE(handle || visible);
    EXPECT_EQ(visible, Handle<IVisible>());
    EXPECT_EQ(visible.Get(), nullptr);
    EXPECT_THROW((void)visible->alpha, NullReferenceException);
}
