// Shows every widget in every state.
#include "gallery/Gallery.h"
#include "Walk.h"

static Walk::Started start(runtime::Window& window)
{
    auto& shown = window.stage().add<gallery::Gallery>(window.stage());
    // The stage owns the gallery, so the shared pointer must not delete it; its deleter calls
    // dispose() instead, which ends the program.
    const auto end = [](gallery::Gallery* gallery) { gallery->dispose(); };
    return { .program = std::shared_ptr<gallery::Gallery>(&shown, end), .root = [&] { return &shown; } };
}

int main(int argc, char** argv)
{
    return Walk::main(argc, argv, [] { return std::make_unique<Walk>(start); });
}
