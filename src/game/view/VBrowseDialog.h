#pragma once

#include "game/view/VDialog.h"
#include "ui/TouchListener.h"

#include <algorithm>

namespace game {

// A dialog about one of several things, with arrows to its neighbours. A swipe does the same.
class VBrowseDialog : public VDialog {
public:
    void init() override;
    void cleanup() override;

    // The one after it, or before it for -1. The ends of the list meet.
    template <class T> static const Ref<T>& neighbour(const std::vector<Ref<T>>& list, const Ref<T>& one, int direction)
    {
        const auto at = std::find(list.begin(), list.end(), one) - list.begin();
        return list[std::size_t(at + direction + std::ssize(list)) % list.size()];
    }

protected:
    void layOut(Room inner) override;
    // Null hides the arrow.
    void setNeighbours(const Given<Action>& previous, const Given<Action>& next);
    // Before another one takes its place.
    virtual void onBrowse() { }

private:
    struct Side {
        Ref<Button> arrow;
        Action go;
    };
    void addArrow(Side& side, int direction);
    void go(const Side& side);

    Side _previous;
    Side _next;
    Ref<SwipeListener> _swipe;
};

}
