/*
 * Provides what the windows above the game share: sizes that suit the screen, key handling,
 * animations and disposal. addTo() connects a window to its container, to the stage's events and
 * to the scope of its opener, which can dispose it through a hook. Among the windows of one
 * container, the topmost modal one handles the keys. disappear() ends by disposing the window.
 */
#include "core/windows/UIContainer.h"

#include "core/Deferred.h"
#include "runtime/Loop.h"
#include "runtime/Numbers.h"
#include "runtime/Tween.h"
#include "runtime/display/Screen.h"
#include "runtime/display/Stage.h"

#include <algorithm>
#include <ranges>

namespace core {

constexpr double ANIMATION_HEIGHT = 60;
// The size of the stage for which the game is designed. On larger stages the game is shown larger.
constexpr double DESIGN_WIDTH = 960, DESIGN_HEIGHT = 640;
constexpr Millis ANIMATION = 300ms;
// These windows get keys before the game, but after a focused text field.
constexpr int KEY_PRIORITY = 5;

static Millis now() { return Loop::current().clock().elapsed(); }

// Refers to the window only weakly, so an opener that lives longer doesn't keep a closed window
// alive.
struct UIContainer::OpenerHook : Hook {
    explicit OpenerHook(UIContainer& opened)
        : window(&opened)
    {
    }
    void drop() override
    {
        if (const auto open = window.lock())
            open->dispose();
    }

    WeakRef<UIContainer> window;
};

std::uint32_t UIContainer::u(double value)
{
    // Read once, at the first call, and kept from then on. The screen's longer side limits the
    // effect of its density: 288 dpi would give 3, but 2000 pixels allow only 2, so u(20) is 40.
    static const double ratio = [] {
        const Screen screen = Screen::read();
        return std::min(screen.dpi / 96, std::max(screen.width, screen.height) / 1000);
    }();
    return toUint(nearest(inPage ? value : value * ratio));
}

TextFormat UIContainer::style(double size, Color color, bool bold, HorizontalAlign align)
{
    return { .size = double(u(size)), .color = color, .bold = bold, .horizontalAlign = align };
}

void UIContainer::addTo(Group& container, Scope& opener)
{
    container.addChild(this);
    // The stage is reached through the container, so this must follow addChild(). Without a stage,
    // the window hears neither keys nor resizing.
    if (Stage* const stage = this->stage()) {
        stage->signalResized.listen(life(), [this] { reposition(); });
        stage->signalKeyDown.listen(life(), [this](KeyEvent& event) { onKey(event); }, KEY_PRIORITY);
    }
    reposition();
    _openerHook = make<OpenerHook>(*this);
    opener.add(*_openerHook);
    _uncovered = now();
}

void UIContainer::onDispose()
{
    if (const auto hook = std::exchange(_openerHook, nullptr))
        hook->end();
    // Any window beneath may come into view now, so its waiting time for Enter starts again.
    if (const Group* const container = parent())
        for (const auto& object : container->children())
            if (auto* const other = dynamic_cast<UIContainer*>(object.get()))
                other->_uncovered = now();
    Group::onDispose();
}

void UIContainer::onKey(KeyEvent& event)
{
    const bool isBack = event.code == Key::BACK || event.code == Key::ESCAPE;
    if (event.stopped() || !isModal() || isCovered() || (!isBack && event.code != Key::ENTER))
        return;
    // Stops held keys too, before they are ignored below, or they would reach the game.
    event.stopAtOnce();
    // A key that is still held was meant for what showed before this window.
    if (event.repeat)
        return;
    // Enter counts only after the window has been uncovered for UNTIL_SEEN, so that a press meant
    // for the previous window doesn't confirm this one. Going back needs no wait.
    if (isBack)
        goBack();
    else if (now() - _uncovered >= UNTIL_SEEN)
        enter();
}

// Returns whether another modal window lies above this one and gets the keys.
bool UIContainer::isCovered() const
{
    const auto& windows = parent()->children();
    const auto isOther = [](const auto& object) {
        const auto* const window = dynamic_cast<const UIContainer*>(object.get());
        return window && window->isModal();
    };
    // Later children lie on top, hence the reverse search. It must find something, which holds
    // because onKey() asks only for modal windows, and such a window at least finds itself.
    return std::ranges::find_if(std::views::reverse(windows), isOther)->get() != this;
}

Point UIContainer::stageSize() const
{
    const Stage* const stage = this->stage();
    return stage ? stage->size() : Point();
}

double UIContainer::scaleFor(double width, double height) const
{
    const Point stage = stageSize();
    if (!(stage.x > 0))
        return 1;
    const double game = std::min(stage.x / u(DESIGN_WIDTH), stage.y / u(DESIGN_HEIGHT));
    // Windows grow with the game but shrink only if they don't fit. If the game's factor is 2, a
    // window 500 wide on a stage of 1920 is doubled; on a stage 400 wide it gets 0.8.
    return std::min({ std::max(game, 1.0), stage.x / width, stage.y / height });
}

// Moves the pivot instead of the panel, whose position may change meanwhile when the stage is resized.
void UIContainer::appear(DisplayObject& panel)
{
    setAlpha(0);
    // A positive pivot draws the panel higher than its position, so it sinks into place while it
    // fades in.
    panel.setPivotY(u(ANIMATION_HEIGHT));
    tween(*this, ANIMATION).to(ALPHA, 1).ease(backOut);
    tween(panel, ANIMATION).to(PIVOT_Y, 0).ease(backOut);
}

Promise<> UIContainer::disappear(DisplayObject& panel)
{
    panel.setTouchable(false);
    // An unfinished appear() would otherwise go on changing the same properties.
    endTweensOf(*this);
    endTweensOf(panel);
    const Deferred<> gone;
    tween(panel, ANIMATION).to(PIVOT_Y, u(ANIMATION_HEIGHT)).ease(backIn);
    // Disposes before resolving, so whoever waits for the promise finds the window already gone.
    tween(*this, ANIMATION).to(ALPHA, 0).ease(backIn).onComplete([this, gone] {
        dispose();
        gone.resolve();
    });
    return gone.promise();
}

}
