#include "Scene/Application.h"
#include "Startup/StartOption.h"

namespace Roomfall {

static Async<> ShowGallery(Jub::DI::IScope&, String) {
    Application::Get().LoadScene("Scenes/Gallery");
    co_return;
}

static const StartOption galleryOption(
    "--gallery", {.help = "show every control of the game instead", .instead = ShowGallery});

} // namespace Roomfall
