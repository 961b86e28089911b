#include "core/windows/UIContainer.h"

#include "core/Deferred.h"
#include "core/FontUtils.h"
#include "runtime/Numbers.h"
#include "runtime/Tween.h"
#include "runtime/display/Screen.h"
#include "runtime/display/Stage.h"

namespace core {

constexpr double ANIMATION_HEIGHT = 60;
constexpr Millis ANIMATION = 300ms;

std::uint32_t UIContainer::u(double value)
{
    static const double ratio = [] {
        const Screen screen = Screen::read();
        return std::min(screen.dpi / 96, std::max(screen.width, screen.height) / 1000);
    }();
    return toUint(nearest(value * ratio));
}

TextFormat UIContainer::style(double size, Color color, bool bold, HorizontalAlign align)
{
    static const std::string font
        = FontUtils::getFirstSupported({ "Roboto", "SF Pro", "Noto Sans", "OnePlus Slate", "Slate", "Arial" });
    return { .font = font, .size = double(u(size)), .color = color, .bold = bold, .horizontalAlign = align };
}

void UIContainer::addTo(Group& container)
{
    container.addChild(this);
    if (Stage* const stage = this->stage())
        stage->signalResized.listen(life(), [this] { reposition(); });
    reposition();
}

Point UIContainer::stageSize() const
{
    const Stage* const stage = this->stage();
    return stage ? stage->size() : Point();
}

// The pivot moves, not the place, which a resize may change meanwhile.
void UIContainer::appear(DisplayObject& panel)
{
    setAlpha(0);
    panel.setPivotY(u(ANIMATION_HEIGHT));
    tween(*this, ANIMATION).to(ALPHA, 1).ease(backOut);
    tween(panel, ANIMATION).to(PIVOT_Y, 0).ease(backOut);
}

Promise<> UIContainer::disappear(DisplayObject& panel)
{
    panel.setTouchable(false);
    endTweensOf(*this);
    endTweensOf(panel);
    const Deferred<> gone;
    tween(panel, ANIMATION).to(PIVOT_Y, u(ANIMATION_HEIGHT)).ease(backIn);
    tween(*this, ANIMATION).to(ALPHA, 0).ease(backIn).onComplete([this, gone] {
        dispose();
        gone.resolve();
    });
    return gone.promise();
}

}
