/*
 * Counts down by the length of each frame and updates the rows whenever a second has passed.
 */
#pragma once

#include "game/Theme.h"
#include "ui/FrameListener.h"

namespace game {

// A list of offers, drawn anew each second because their time runs down.
template <class Offer> class VOffersList : public ListOf<Offer> {
public:
    explicit VOffersList(InfiniteContainer::RowFactory rows)
        : ListOf<Offer>(std::move(rows), Theme::listItemHeight, Theme::listItemSpacing)
    {
        this->titled = true;
    }

protected:
    void construct() override
    {
        ListOf<Offer>::construct();
        _frames = make<FrameListener>(this, [this](double seconds) {
            _wait -= seconds;
            if (_wait >= 0)
                return;
            // The wait starts again at a full second and drops what was over, so a long frame
            // leads to one update, not several.
            _wait = REFRESH_DELAY;
            this->updateItems();
        });
    }

private:
    static constexpr double REFRESH_DELAY = 1;

    double _wait = REFRESH_DELAY;
    Ref<FrameListener> _frames;
};

}
