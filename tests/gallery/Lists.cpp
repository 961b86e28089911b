/*
 * Shows three scrolling containers on one page, fed with numbered strings and sharing one class of
 * row. construct() makes the containers and gives them their items, while setH() places them once
 * the size of the page is known. A row chooses its plate and text each time it is given an item.
 */
#include "Page.h"
#include "runtime/Box.h"
#include "ui/InfiniteContainer.h"

namespace gallery {

constexpr double ROW = 46, CELL = 100, GAP = 4;
constexpr Rectangle PLATE { 1, 2, 2, 42 };

namespace {

    // Counts from 1, so a count of 3 gives "Row 1" to "Row 3"; a count of zero or less gives no
    // items.
    InfiniteContainer::Items numbered(const std::string& name, int count)
    {
        InfiniteContainer::Items items;
        for (int i = 1; i <= count; ++i)
            items.push_back(boxed(name + " " + std::to_string(i)));
        return items;
    }

    // A row of a list. Every second one is darker, a selected one green.
    class Row : public InfiniteContainerItem {
    public:
        void setData(Ref<Object> item) override
        {
            // Being selected comes before the stripes: a selected row is green at an odd index,
            // too. Otherwise odd indexes are dark and even ones light.
            const bool selected = list()->isSelected(item), dark = list()->indexOfRow(*this) % 2;
            _plate->setGridTexture(stretched(selected ? "item_background_green_light"
                    : dark                            ? "item_background_blue_dark"
                                                      : "item_background_blue_light",
                PLATE));
            _label->setText(unboxed(item).toText());
        }
        void setW(double w) override
        {
            InfiniteContainerItem::setW(w);
            _plate->setWidth(w);
            _label->setWidth(w);
        }
        void setH(double h) override
        {
            InfiniteContainerItem::setH(h);
            _plate->setHeight(h);
            _label->setHeight(h);
        }

    protected:
        void construct() override
        {
            _plate = &add<Image>(stretched("item_background_blue_dark", PLATE));
            _label = &add<Text>(letters());
        }

    private:
        Image* _plate = nullptr;
        Text* _label = nullptr;
    };

    // Lists beside each other: one column, and above a strip a grid in which several items can be selected.
    class Lists : public Container {
    public:
        void setH(double h) override
        {
            Container::setH(h);
            // The layout reads w() here, so the width must be set before the height. At a width of
            // 625, half is floor(302.5) = 302: the right column starts at 322 and ends at 624, on
            // whole pixels.
            const double half = std::floor((w() - 20) / 2);
            _list->resize(half, h);
            _strip->resize(half, CELL);
            _strip->setX(half + 20);
            // The grid gets what the strip and the space of 20 leave: at a height of 720 it is 600
            // high and starts at 120.
            _grid->resize(half, h - CELL - 20);
            _grid->setX(half + 20);
            _grid->setY(CELL + 20);
        }

    protected:
        void construct() override
        {
            _list = &add<InfiniteList>(InfiniteList::rowsOf<Row>(), ROW, GAP);
            _list->setItems(numbered("Row", 10'000));
            _strip = &add<InfiniteCarousel>(InfiniteList::rowsOf<Row>(), 150, GAP);
            _strip->setItems(numbered("Day", 26));
            _grid = &add<InfiniteTiledList>(InfiniteList::rowsOf<Row>(), 0, CELL, GAP, 3);
            _grid->multipleSelection = true;
            _grid->setItems(numbered("Cell", 100));
        }

    private:
        InfiniteList* _list = nullptr;
        InfiniteCarousel* _strip = nullptr;
        InfiniteTiledList* _grid = nullptr;
    };

    const Page page("Lists", [] { return Ref<Container>(make<Lists>()); });

}

}
