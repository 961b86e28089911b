/*
 * Assembles a dialog from its parts and places them again whenever its size or a part changes.
 * Both resize() and the frame listener end in arrange(), which places the frame, the buttons and
 * then the content, as each step needs the room that the earlier ones leave, and finally calls the
 * derived class's layOut(). Showing, hiding and removal pass through beforeShow(), afterHide() and
 * afterRemove(), which share wasUserClosed and the promise.
 */
#include "framework/view/VMiniGameDialog.h"

#include "core/Err.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGamePayments.h"
#include "framework/view/VMiniGameCurrency.h"
#include "runtime/Numbers.h"
#include "ui/FrameListener.h"
#include "ui/Scroller.h"

namespace framework {

constexpr int SCROLLER_PADDING = 50;

void VMiniGameDialog::init()
{
    buttons = add<Container>();
    _buttonsLayout.emplace(*buttons, settings.layoutGap, settings.layoutButtonsAlign, "center");
}

void VMiniGameDialog::build()
{
    init();
    _frames = make<FrameListener>(this, [this](double) {
        if (partsChanged())
            arrange();
    });
}

// Stops watching the parts of dialogs that don't override this function.
void VMiniGameDialog::layOut(Room) { _frames->listen(nullptr); }

// Compares by position in one flat list: the dialog's own children first, then the buttons.
bool VMiniGameDialog::partsChanged()
{
    // Differs even from the 0 by 0 of an empty part, so hiding one counts as a change.
    constexpr Point HIDDEN { -1, -1 };
    bool changed = false;
    std::size_t at = 0;
    for (const Group* const parts : std::initializer_list<const Group*> { this, buttons.get() })
        for (const auto& part : parts->children()) {
            const Point size = part->visible() ? Point { part->layoutWidth(), part->layoutHeight() } : HIDDEN;
            if (at == _sizes.size())
                _sizes.emplace_back();
            // The exchange has to store each size even after a change was found, so this must not
            // become a short-circuiting ||.
            changed |= std::exchange(_sizes[at++], size) != size;
        }
    return changed;
}

void VMiniGameDialog::cleanup()
{
    for (auto* signal : { &signalClosed, &signalHide, &signalForeground, &signalBackground })
        signal->removeAll();
    // Otherwise the next use would pass on the old value through afterHide() and afterRemove().
    wasUserClosed = false;
    confirmLeaveFn = nullptr;
    Container::cleanup();
}

// Completes promise() when the dialog is disposed while it is shown.
void VMiniGameDialog::onDispose()
{
    _deferred.resolve(wasUserClosed);
    Container::onDispose();
}

void VMiniGameDialog::addBackground(const ScaleGridTexture& texture) { background = add<Image>(texture); }

void VMiniGameDialog::addTitle(Ref<Text> text)
{
    title = put(std::move(text));
    title->setPosition(settings.paddingL, settings.titleY);
}

void VMiniGameDialog::showTitle(std::string text)
{
    if (!title)
        return;
    title->setVisible(!text.empty());
    title->setText(std::move(text));
    // The size stays the same, but innerT() depends on the title, so the content has to be
    // arranged again.
    resize(w(), h());
}

void VMiniGameDialog::addClose(Ref<Button> button)
{
    close = put(std::move(button));
    close->setName("close");
    // closeFn is read at the click and not here, as it is set only when the dialog is shown.
    close->click = [this] { onClose(); };
}

void VMiniGameDialog::addIcon(Ref<Image> image)
{
    icon = put(std::move(image));
    // arrange() sets the position of the icon's middle.
    icon->centerPivot();
}

void VMiniGameDialog::addMessage(Ref<Text> text)
{
    message = put(std::move(text));
    message->centerPivot();
}

// Needs the row of buttons, which init() creates.
void VMiniGameDialog::addButton(Ref<Button> button)
{
    buttons->addChild(std::move(button));
    layOutButtons();
}

void VMiniGameDialog::addCurrency(Ref<VMiniGameCurrency> counter) { currency = put(std::move(counter)); }

void VMiniGameDialog::addPremium(Ref<VMiniGameCurrency> counter)
{
    // Remembered so that beforeShow() can connect it to the member. addCurrency() alone leaves
    // that to the caller.
    currencyPremium = counter;
    addCurrency(std::move(counter));
}

void VMiniGameDialog::addView(Ref<Container> content, bool fitToView, bool insertScroller)
{
    view = std::move(content);
    if (insertScroller) {
        viewScroller = add<Scroller>();
        viewScroller->scrollingX = false;
        viewScroller->paddingB = SCROLLER_PADDING;
        viewScroller->addChild(view);
    } else {
        addChild(view);
    }
    // Reads the view's own size before arrange() replaces it with that of the inner area.
    if (fitToView)
        fitTo(*view);
}

void VMiniGameDialog::addChild(Ref<DisplayObject> child)
{
    Container::addChild(std::move(child));
    if (close)
        Container::addChild(close);
}

// A title at 20 that is 40 high, with a titleSpacing of 10, ends at 70. The content then starts at
// 70 if paddingT is 50, but at 90 if paddingT is 90.
double VMiniGameDialog::innerT() const
{
    if (!title || !title->visible())
        return settings.paddingT;
    return std::max<double>(title->y() + title->height() + settings.titleSpacing, settings.paddingT);
}

// Includes paddingB as the gap above the row; innerB() subtracts it once more for the gap below.
// With a paddingB of 20 and buttons 60 high this is 80, and the content ends 100 above the
// dialog's bottom.
double VMiniGameDialog::buttonsRoom() const
{
    if (!buttons || buttons->children().empty())
        return 0;
    return _buttonsLayout->childrenHeight() + settings.paddingB;
}

void VMiniGameDialog::layOutButtons()
{
    buttons->setH(_buttonsLayout->childrenHeight());
    _buttonsLayout->update();
}

void VMiniGameDialog::fitTo(const DisplayObject& object)
{
    if (buttons)
        layOutButtons();
    // An object of 300 by 200, with paddings of 20, no title and buttons 60 high, needs 340 by
    // 320: the height is 200 + 20 + 20 + 80.
    const double width = getWidth(object) + settings.paddingH();
    const double height = getHeight(object) + innerT() + settings.paddingB + buttonsRoom();
    resize(toUint(width), toUint(height));
}

static void layOutFrame(const VMiniGameDialog& dialog)
{
    const auto& settings = dialog.settings;
    if (const auto& background = dialog.background) {
        background->setPosition(-settings.marginL, -settings.marginT);
        background->setSize(dialog.w() + settings.marginH(), dialog.h() + settings.marginV());
    }
    if (const auto& title = dialog.title; title && title->visible()) {
        title->setX(dialog.innerL() + settings.titlePaddingL);
        title->setWidth(dialog.innerW() - settings.titlePaddingL - settings.titlePaddingR);
        title->setY(settings.titleY);
    }
    if (const auto& close = dialog.close)
        close->setPosition(
            dialog.w() - half(close->w()) + settings.closeOffsetX, -half(close->h()) + settings.closeOffsetY);
    if (const auto& currency = dialog.currency) {
        currency->setPosition(-settings.marginL + settings.currencyOffsetX, -currency->h() + settings.currencyOffsetY);
    }
}

void VMiniGameDialog::resize(double width, double height)
{
    Container::resize(width, height);
    arrange();
}

void VMiniGameDialog::arrange()
{
    // Comes first, as innerT() depends on the title's position and height.
    layOutFrame(*this);
    if (buttonsRoom() > 0) {
        buttons->setW(innerW());
        layOutButtons();
        buttons->setPosition(innerL(), h() - settings.paddingB - buttons->h());
    }
    if (message)
        message->setPosition(innerL() + half(innerW()), innerB() - half(message->height()));
    if (icon) {
        // The icon's middle is halfway between innerT() and the message's middle: with 20 and 180
        // it is at 100. Without a message the icon is centered in the inner area.
        icon->setPosition(innerL() + half(innerW()), innerT() + half(message ? message->y() - innerT() : innerH()));
    }
    if (view) {
        Container& outer = viewScroller ? *viewScroller : *view;
        outer.setPosition(innerL(), innerT());
        // Only the scroller gets the height of the inner area. The view keeps its own, which may
        // be larger.
        if (viewScroller)
            view->setW(innerW());
        outer.resize(innerW(), innerH());
    }
    // Before init() has finished, an override of layOut() could meet parts that are still null.
    if (!_frames)
        return;
    layOut({ { innerL(), innerT(), innerW(), innerH() } });
    // Records the sizes as layOut() has left them, or the next frame would take these changes for
    // new ones and arrange again.
    partsChanged();
}

std::optional<Promise<>> VMiniGameDialog::leaveBy(Action way)
{
    if (!confirmLeaveFn)
        return way();
    if (_confirmed)
        return _confirmed->then([] { throw Failure(Err::CANCELLED); });
    // If confirmLeaveFn returns nothing, that counts as consent. Either answer resets _confirmed,
    // so that a later call asks again.
    _confirmed = confirmLeaveFn().value_or(resolvedWith()).always(life(), [this] { _confirmed.reset(); });
    // Tied to shown(), which afterRemove() ends, and not to life(), as a removed dialog may be
    // shown again.
    return _confirmed->then(shown(), [way] { return way().value_or(resolvedWith()); });
}

static void findMain(const Group& in, std::vector<Ref<Button>>& found)
{
    for (const auto& child : in.children()) {
        // Skips a hidden group with all its children, so their main buttons don't count.
        if (!child->visible())
            continue;
        if (auto* const button = dynamic_cast<Button*>(child.get()); button && button->isMain)
            found.emplace_back(button);
        else if (const auto* const group = dynamic_cast<const Group*>(child.get()))
            findMain(*group, found);
    }
}

void VMiniGameDialog::pressMain()
{
    std::vector<Ref<Button>> found;
    // The view stack makes a dialog untouchable while it moves, and nothing is pressed then.
    if (touchable())
        findMain(*this, found);
    if (found.size() == 1)
        found[0]->press();
}

void VMiniGameDialog::beforeShow()
{
    // A promise completes only once, so a dialog that is shown again needs a new one. One that is
    // still open is kept for those who wait for it.
    if (_deferred.promise().completed())
        _deferred = {};
    if (!currencyPremium)
        return;
    currencyPremium->cleanup();
    currencyPremium->setup({ .member = game->member->me, .clickFn = [this] { game->payments->showPayments(); } });
}

void VMiniGameDialog::afterHide()
{
    if (wasUserClosed)
        signalClosed.dispatch();
    signalHide.dispatch();
}

void VMiniGameDialog::afterRemove()
{
    _deferred.resolve(wasUserClosed);
    shown().end();
}

// The close button, closeByUser() and the buttons of derived classes meet here. Without closeFn,
// as on pages, nothing happens.
void VMiniGameDialog::onClose()
{
    if (closeFn)
        closeFn();
}

}
