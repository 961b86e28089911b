/*
 * Moves dialogs in and out above an overlay and tracks those that are being removed. remove()
 * notes a dialog in _leaving before the base class hides it, and removeChildView() uses that note
 * to tell a removed dialog from one that is only covered. The functions for the animations lock
 * the dialog while it moves and switch the overlay. addOverlay() has to come first, since showing,
 * hiding and resizing use the overlay.
 */
#include "framework/view/VMiniGameDialogViewStack.h"

#include "core/Await.h"
#include "core/TweenUtils.h"
#include "framework/view/VMiniGameDialog.h"
#include "runtime/Numbers.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace framework {

void VMiniGameDialogViewStack::construct()
{
    ViewStack::construct();
    transitionTypeDefault = TRANSITION_LAND;
    // Views of this stack have to be dialogs, as the static casts here rely on it.
    signalViewShow.listen(life(), [](const View& view) { static_cast<VMiniGameDialog&>(*view).focus(); });
}

void VMiniGameDialogViewStack::addOverlay(Ref<DisplayObject> overlay)
{
    _overlay = std::move(overlay);
    _overlayDefaultAlpha = _overlay->alpha();
    _overlayTouchListener = make<TouchListener>(_overlay.get());
    _overlayTouchListener->click = [this] { onOverlayClick(); };
    hideOverlay();
    // Index 0 puts the overlay below the dialogs.
    insertChild(_overlay, 0);
}

void VMiniGameDialogViewStack::showOverlay(bool isModal)
{
    // Without isModal the overlay stays visible and touchable, so that it still catches taps.
    _overlay->setAlpha(isModal ? _overlayDefaultAlpha : UNSEEN);
    _overlay->setVisible(true);
    _overlay->setTouchable(true);
}

void VMiniGameDialogViewStack::hideOverlay()
{
    _overlay->setVisible(false);
    _overlay->setTouchable(false);
}

void VMiniGameDialogViewStack::onOverlayClick()
{
    // The overlay is stretched, so that it takes a long drag for a tap.
    const auto& touch = *_overlayTouchListener;
    // Converts both points before measuring: at a scale of 100, a local move of 2 counts as 200.
    const Point way = _overlay->matrix() * touch.stopPoint() - _overlay->matrix() * touch.startPoint();
    if (std::hypot(way.x, way.y) > touch.dragDistance)
        return;
    const auto dialog = Ref<VMiniGameDialog>(dynamic_cast<VMiniGameDialog*>(current.get()));
    // Ignores taps beside a dialog that is still moving.
    if (dialog && dialog->touchable() && dialog->settings.isCloseableOutside)
        dialog->closeByUser();
}

Promise<> VMiniGameDialogViewStack::remove(VMiniGameDialog& dialog, bool dispose)
{
    if (!hasView(&dialog))
        return resolvedWith();
    // Has to be noted before removeView(), as removeChildView() looks for it.
    _leaving.emplace_back(&dialog);
    return removeView(&dialog, dispose);
}

void VMiniGameDialogViewStack::finishRemoval(VMiniGameDialog& dialog)
{
    if (std::ranges::find(_leaving, View(&dialog)) != _leaving.end())
        removeView(&dialog, false);
}

Promise<> VMiniGameDialogViewStack::leaveAll()
{
    // Uses a copy, since dialogs may open or close during the wait. The given way does nothing, so
    // consent closes no dialog. A rejection ends the loop, and older dialogs aren't asked.
    for (const auto& view : std::vector(views) | std::views::reverse)
        if (const auto left = static_cast<VMiniGameDialog&>(*view).leaveBy([] { return resolvedWith(); }))
            co_await *left;
}

void VMiniGameDialogViewStack::removeAll()
{
    current = nullptr;
    for (const auto& view : std::vector(views) | std::views::reverse) {
        auto& dialog = static_cast<VMiniGameDialog&>(*view);
        remove(dialog, dialog.settings.disposeOnHide);
    }
    // Removes the dialogs that are still being hidden a second time, which ends their animations.
    // The copy is needed because removeChildView() erases from _leaving.
    for (const auto& view : std::vector(_leaving))
        removeView(view, false);
    // A listener may have opened another dialog during the removal, and that one needs the
    // overlay.
    if (!current)
        hideOverlay();
}

void VMiniGameDialogViewStack::removeChildView(View view)
{
    auto& dialog = static_cast<VMiniGameDialog&>(*view);
    // Erased before afterHide(), whose listeners could otherwise find the dialog still leaving and
    // have it removed again.
    const bool leaves = std::erase(_leaving, view);
    dialog.afterHide();
    if (leaves)
        dialog.afterRemove();
    ViewStack::removeChildView(view);
}

void VMiniGameDialogViewStack::positionView(Container& view)
{
    view.setScale(1);
    // With a width of 1000, a left padding of 100, none on the right and a dialog 500 wide, x is
    // 100 + 200 = 300.
    view.setX(paddingL + half(w() - paddingL - paddingR - view.w()));
    view.setY(paddingT + half(h() - paddingT - paddingB - view.h()));
}

Animation& VMiniGameDialogViewStack::getShowAnimation(Container& view, Transition type)
{
    auto& dialog = static_cast<VMiniGameDialog&>(view);
    dialog.signalForeground.dispatch();
    // Until the animation completes, onOverlayClick() and pressMain() ignore the dialog because of
    // this.
    dialog.setTouchable(false);
    showOverlay(dialog.isModal);
    auto& comes = ViewStack::getShowAnimation(view, type);
    TweenUtils::onComplete(&comes, [shown = Ref<Container>(&view)] { shown->setTouchable(true); });
    return comes;
}

Animation& VMiniGameDialogViewStack::getHideAnimation(Container& view, Transition type)
{
    auto& dialog = static_cast<VMiniGameDialog&>(view);
    dialog.signalBackground.dispatch();
    // Keeps the overlay, so that the second tap of a double click hits nothing behind the dialog.
    showOverlay(false);
    dialog.setTouchable(false);
    auto& goes = ViewStack::getHideAnimation(view, type);
    TweenUtils::onComplete(&goes, [this] { hideOverlay(); });
    return goes;
}

void VMiniGameDialogViewStack::resize(double width, double height)
{
    ViewStack::resize(width, height);
    _overlay->setSize(width, height);
}

}
