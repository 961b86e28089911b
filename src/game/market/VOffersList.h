#pragma once

#include "game/Theme.h"
#include "ui/FrameListener.h"

namespace game {

// Rows with a time that runs down: all are drawn anew each second.
class VOffersList : public InfiniteList {
public:
    explicit VOffersList(RowFactory rows)
        : InfiniteList(std::move(rows), Theme::listItemHeight, Theme::listItemSpacing)
    {
    }

    // It stays where the player has scrolled to.
    void refill(Items items)
    {
        const double top = content().y();
        setItems(std::move(items));
        scrollTo(0, top);
    }

protected:
    void construct() override
    {
        InfiniteList::construct();
        _frames = make<FrameListener>(this, [this](double seconds) {
            _wait -= seconds;
            if (_wait >= 0)
                return;
            _wait = REFRESH_DELAY;
            updateItems();
        });
    }

private:
    static constexpr double REFRESH_DELAY = 1;

    double _wait = REFRESH_DELAY;
    Ref<FrameListener> _frames;
};

}
