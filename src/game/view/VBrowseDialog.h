#pragma once

#include "game/view/VDialog.h"
#include "ui/TouchListener.h"

#include <algorithm>

namespace game {

// The base of dialogs that show one item of a list, with arrows to the neighbouring items. A swipe does the same.
class VBrowseDialog : public VDialog {
public:
    void init() override;
    void cleanup() override;

    // Returns the item after `one`, or before it if `direction` is -1. The list must contain `one`. The first item
    // follows the last one.
    template <class T> static const Ref<T>& neighbour(const std::vector<Ref<T>>& list, const Ref<T>& one, int direction)
    {
        const auto at = std::find(list.begin(), list.end(), one) - list.begin();
        return list[std::size_t(at + direction + std::ssize(list)) % list.size()];
    }

protected:
    void layOut(Room inner) override;
    // Sets the functions of the arrows. Null hides an arrow.
    void setNeighbours(const IfGiven<Action>& previous, const IfGiven<Action>& next);
    // Called before an arrow or a swipe shows another item.
    virtual void onBrowse() { }

private:
    struct Side {
        Ref<Button> arrow;
        Action showItem;
    };
    void addArrow(Side& side, int direction);
    void browse(const Side& side);

    Side _previous;
    Side _next;
    Ref<SwipeListener> _swipe;
};

}
