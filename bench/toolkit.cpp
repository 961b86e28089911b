// What the widgets cost.
#include "Bench.h"
#include "core/Program.h"
#include "gallery/Looks.h"
#include "ui/Button.h"
#include "ui/Layout.h"

using namespace gallery;

namespace {

// 200 buttons with an icon and a label, and 200 texts beside them.
Ref<Container> makePage(const ButtonSettings& look, const TextSettings& style)
{
    auto page = make<Container>();
    page->resize(960, 640);
    for (int i = 0; i < 200; ++i) {
        page->add<Button>(look, "Train " + std::to_string(i), picture("icon_training"));
        page->add<Text>(style, "Level " + std::to_string(i));
    }
    LayoutFloat(*page, 10).update();
    return page;
}

}

int main(int argc, char** argv)
{
    const auto home = runtime::Folder::ofProgram();
    core::Program program(home.folder("storage"), home);
    Bench(argc, argv).measure("page-200", [] {
        const ButtonSettings look = buttons();
        TextSettings style = letters();
        style.autoSize = AutoSize::Both;
        std::vector<Ref<Container>> pages;
        return Bench::median(100, [&] { pages.push_back(makePage(look, style)); });
    });
}
