// Measures what the widgets cost.
#include "Bench.h"
#include "core/Program.h"
#include "gallery/Looks.h"
#include "runtime/Box.h"
#include "runtime/display/Window.h"
#include "ui/Button.h"
#include "ui/ButtonSettings.h"
#include "ui/InfiniteContainer.h"
#include "ui/Layout.h"

#include <cstdlib>
#include <new>

using namespace gallery;

static long allocations = 0;

void* operator new(std::size_t size)
{
    ++allocations;
    if (void* const memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

namespace {

// Returns a page with 200 buttons, each with an icon and a label, and 200 texts beside them.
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

struct Row : InfiniteContainerItem {
    void setData(Ref<Object> item) override { label->setText(unboxed(item).toText()); }
    void setW(double w) override
    {
        InfiniteContainerItem::setW(w);
        plate->setWidth(w);
        label->setWidth(w);
    }
    void construct() override
    {
        plate = &add<Image>(stretched("item_background_blue_dark", { 1, 2, 2, 42 }));
        label = &add<Text>(letters());
        label->setHeight(46);
    }
    Image* plate = nullptr;
    Text* label = nullptr;
};

// A list of 10,000 rows that scrolls. The time of the driver is measured separately.
class ScrollingList {
public:
    explicit ScrollingList(double pointsPerFrame)
    {
        InfiniteContainer::Items items;
        for (int i = 0; i < 10'000; ++i)
            items.push_back(boxed("Row " + std::to_string(i)));
        _list.resize(960, 640);
        _list.setItems(items);
        constexpr double LENGTH = 10'000 * 50 - 4 - 640;
        _list.scrollTo(0, -LENGTH, FRAME * (LENGTH / pointsPerFrame), linear);
        // The first frames also make what is made only once.
        frame();
        frame();
    }
    ~ScrollingList() { _list.dispose(); }

    double frame()
    {
        _driver = 0;
        const double time = Bench::time([this] {
            Loop::current().advance(FRAME);
            _painter.drawInto(_canvas, [this] { _window.stage().paint(_painter, {}); });
        });
        return time - _driver;
    }

private:
    static constexpr Millis FRAME { 1000 / 60.0 };

    Window _window { "list", 960, 640, Gpu::Target::Memory };
    InfiniteList& _list = _window.stage().add<InfiniteList>(InfiniteList::rowsOf<Row>(), 46, 4);
    double _driver = 0;
    Gpu _gpu;
    Ref<Canvas> _canvas = make<Canvas>(960, 640);
    Painter _painter { [this](const Batch& batch) { _driver += Bench::time([&] { _gpu.draw(batch); }); } };
};

// Returns the time of a frame that brings in a new row.
double listFrame()
{
    ScrollingList list(55);
    return Bench::medianOf(500, [&] { return list.frame(); });
}

// Returns the least number of allocations in a frame, since a few frames bring in a row.
double listAllocations()
{
    ScrollingList list(5);
    long least = allocations;
    for (int i = 0; i < 8; ++i) {
        const long before = allocations;
        list.frame();
        least = std::min(least, allocations - before);
    }
    return double(least);
}

}

int main(int argc, char** argv)
{
    const auto home = runtime::Folder::ofProgram();
    core::Program program(0, home.folder("storage"), home);
    const Bench bench(argc, argv);
    bench.measure("list-10k-frame", listFrame);
    bench.measure("list-10k-allocations", listAllocations);
    bench.measure("page-200", [] {
        const ButtonSettings look = buttons();
        TextSettings style = letters();
        style.autoSize = AutoSize::Both;
        std::vector<Ref<Container>> pages;
        return Bench::median(100, [&] { pages.push_back(makePage(look, style)); });
    });
}
