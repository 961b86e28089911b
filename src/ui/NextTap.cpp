/*
 * Listens for taps on the stage and resolves its promise at the first one that the exclusion
 * function does not reject.
 */
#include "ui/NextTap.h"

#include <algorithm>

namespace ui {

NextTap::NextTap(Stage& stage, Excludes excludes)
    : _excludes(std::move(excludes))
    , _touch(own(make<TouchListener>(&stage)))
{
    _touch->click = [this] { tapped(); };
}

Promise<bool> NextTap::wait(Stage& stage, Excludes excludes)
{
    const auto next = make<NextTap>(stage, std::move(excludes));
    // The callback holds the reference that keeps the NextTap alive until the promise settles.
    return next->promise().always([next] { next->dispose(); });
}

void NextTap::tapped()
{
    // An excluded tap leaves the listener in place, so the wait goes on.
    if (_excludes && _excludes(_touch->event()->target()))
        return;
    _touch->dispose();
    _tapped.resolve(true);
}

NextTap::Excludes NextTap::objects(std::vector<WeakRef<DisplayObject>> excluded)
{
    return [excluded = std::move(excluded)](const DisplayObject& touched) {
        return std::ranges::any_of(excluded, [&](const auto& weak) {
            // An object that is gone excludes nothing.
            const auto object = weak.lock();
            return object && touched.isIn(*object);
        });
    };
}

NextTap::Excludes NextTap::exclude(Excludes base, Excludes addition)
{
    if (!base)
        return addition;
    return [=](const DisplayObject& touched) { return base(touched) || addition(touched); };
}

}
