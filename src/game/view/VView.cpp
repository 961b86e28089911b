/*
 * Ties a visit object and a loading display to the time a screen is shown. The display can wait
 * for a delay, so that short work doesn't bring it up. Showing and hiding both end a pending delay
 * first, so a late timer can't bring the display back after the work is done.
 */
#include "game/view/VView.h"

#include "framework/MiniGame.h"
#include "framework/MiniGameUI.h"
#include "ui/Button.h"

namespace game {

void VView::setVisit(Ref<Object> visit)
{
    endTaps();
    // The new visit is in place before the former one is disposed.
    if (const auto former = std::exchange(_visit, std::move(visit)))
        former->dispose();
}

void VView::afterRemove()
{
    VMiniGameDialog::afterRemove();
    setVisit(nullptr);
}

void VView::onDispose()
{
    setVisit(nullptr);
    VMiniGameDialog::onDispose();
}

Ref<Button> VView::addButton(Ref<Button> button, double width)
{
    button->setW(width);
    addButton(button);
    return button;
}

void VView::showLoading()
{
    endLoadingDelay();
    game->ui->showLoadingModal();
}

void VView::showLoadingDelayed(Millis delay)
{
    _loadingDelay = delayedCall(shown(), delay, [this] { showLoading(); });
}

void VView::hideLoading()
{
    endLoadingDelay();
    game->ui->hideLoadingModal();
}

// The work of withLoading() no longer reports its end once the screen has left, so the loading display is hidden here.
void VView::startLoading(Millis delay)
{
    // Registers the handler once per showing. It clears the flag at the end, so the next showing
    // registers its own.
    if (!std::exchange(_loads, true))
        shown().atEnd([this] {
            _loads = false;
            hideLoading();
        });
    if (delay > 0ms)
        showLoadingDelayed(delay);
    else
        showLoading();
}

InfiniteContainer::Items VView::insertHeader(InfiniteContainer::Items items, Ref<Object> header)
{
    items.insert(items.begin(), std::move(header));
    return items;
}

}
