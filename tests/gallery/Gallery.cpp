/*
 * Lays out the gallery and switches between its pages. The list of titles drives the rest: a click
 * on a row or a key changes its selection, the selection's signal calls showSelected, and that
 * replaces the view with a newly built page. The layout is calculated for a fixed smallest size
 * and scaled to the stage, again after each change of the stage's size.
 */
#include "Gallery.h"

#include "Page.h"
#include "runtime/Box.h"
#include "runtime/Numbers.h"

#include <algorithm>

namespace gallery {

// The smallest area that the layout is made for. The stage may be larger in one direction, never
// smaller, once the scale is applied.
constexpr double WIDTH = 960, HEIGHT = 640;
constexpr double HEADER = 56, LIST = 200, ROW = 42, SPACE = 10;
constexpr Rectangle TAB { 8, 8, 126, 36 };

namespace {

    class PageRow : public InfiniteContainerItem {
    public:
        void setData(Ref<Object> item) override
        {
            // The look of a row depends on the selection as well as on its item, so the row has to
            // get its data again when the selection changes.
            const bool selected = list()->isSelected(item);
            _background->setGridTexture(stretched(selected ? "tabset_button_selected" : "tabset_button_up", TAB));
            _label->setText(unboxed(item).toText());
        }
        void setW(double w) override
        {
            InfiniteContainerItem::setW(w);
            _background->setWidth(w);
            _background->setHeight(ROW);
            _label->setWidth(w);
        }

    protected:
        void construct() override
        {
            _background = &add<Image>(stretched("tabset_button_up", TAB));
            _label = &add<Text>(letters("font_black"));
            _label->setHeight(ROW);
        }

    private:
        Image* _background = nullptr;
        Text* _label = nullptr;
    };

}

void Gallery::construct()
{
    _background = make<Image>(backdrop());
    _header = make<Image>(picture("header_background"));
    _title = make<Text>(letters());
    _pages = make<InfiniteList>(InfiniteList::rowsOf<PageRow>(), ROW, 4);
    _views = make<ViewStack>();
    // Later children are drawn above earlier ones: the background lies behind the rest, and the
    // header and title cover rows that would reach above the list.
    for (const Ref<DisplayObject>& part : { Ref<DisplayObject>(_background), Ref<DisplayObject>(_views),
             Ref<DisplayObject>(_pages), Ref<DisplayObject>(_header), Ref<DisplayObject>(_title) })
        addChild(part);

    InfiniteContainer::Items titles;
    for (const auto& [title, make] : Page::all())
        titles.push_back(boxed(title));
    _pages->setItems(titles);
    // Has to listen before the first row is selected below, since that selection is what opens the
    // first page.
    _pages->signalChange.listen(life(), [this] { showSelected(); });
    _pages->setSelectedIndex(0);

    _stage.signalResized.listen(life(), [this] { fitToStage(); });
    _stage.signalKeyDown.listen(life(), [this](const KeyEvent& event) {
        if (event.code == Key::PAGE_UP || event.code == Key::PAGE_DOWN)
            turn(event.code == Key::PAGE_UP ? -1 : 1);
    });
    // The signal tells only of later changes, so the first layout is made by hand.
    fitToStage();
}

void Gallery::fitToStage()
{
    const Point size = _stage.size();
    // The smaller ratio wins, so the whole area fits. A stage of 1280 by 800 gives 1.25, the
    // smaller of 1.33 and 1.25, and the layout becomes 1024 by 640.
    const double scale = std::min(size.x / WIDTH, size.y / HEIGHT);
    // A stage without a size would lead to a division by zero below. Written this way, the test
    // also stops a value that isn't a number.
    if (!(scale > 0))
        return;
    setScale(scale);
    const double width = size.x / scale, height = size.y / scale;
    resize(width, height);
    _background->scaleOutBounds(toUint(std::ceil(width)), toUint(std::ceil(height)));
    _header->setWidth(width);
    _header->setHeight(HEADER);
    _title->setWidth(width);
    _title->setHeight(HEADER);
    _pages->setX(SPACE);
    _pages->setY(HEADER + SPACE);
    _pages->resize(LIST, height - HEADER - 2 * SPACE);
    _views->setX(LIST + 3 * SPACE);
    _views->setY(HEADER + SPACE);
    _views->resize(width - LIST - 4 * SPACE, height - HEADER - 2 * SPACE);
}

void Gallery::turn(int pages)
{
    // Adding the count before taking the remainder keeps the result from going below zero. With
    // five pages, going back from 0 gives 4, and going on from 4 gives 0. There must be at least
    // one page.
    const int count = _pages->count(), next = (_pages->selectedIndex() + pages + count) % count;
    _pages->setSelectedIndex(next);
    _pages->centerAt(next, 300ms);
}

void Gallery::showSelected()
{
    const auto item = _pages->selectedItem();
    // A tap beside the rows clears the selection; the page stays.
    if (!item)
        return;
    const auto title = unboxed(item).toText();
    _title->setText(title);
    // Loops over a copy, because removeView changes the list of views.
    for (const auto& former : std::vector(_views->views))
        _views->removeView(former, true);
    // Builds the page anew at each visit, so what was done on it before is gone.
    _views->addView(Page::all().at(title)(), true);
}

}
