/*
 * Turns touches into clicks, and keeps a background, icon, label and tag in place within the
 * button's size. A click comes from the touch listener or, if a secure click is live, from
 * syncClickListener. Both lead to onClick(), which runs the action and lets disableWhile() disable
 * the button until the work or its time limit ends. State changes reach the look through
 * onStateChanged(). setW() and setH() place the parts again, so a change of spacing or alignment
 * needs a resize to show fully.
 */
#include "ui/Button.h"

#include "core/Promises.h"
#include "runtime/Numbers.h"
#include "runtime/display/Stage.h"
#include "ui/ButtonSettings.h"
#include "ui/SyncClickListener.h"

namespace ui {

// The size of a label until the button has a size.
constexpr double LABEL_WIDTH = 200, LABEL_HEIGHT = 20;

Button::Button()
    : _touch(own(make<TouchListener>(this)))
{
    _touch->click = [this] {
        if (keepsTaps)
            _touch->event()->stopPropagation();
        // A secure press is left to the listener of enableSecureClick(). Calling onClick() here
        // too would run the action twice.
        if (!_clicksSecurely)
            onClick();
    };
    _touch->down = [this] {
        // Decided once, as the press begins, so that both paths agree about this press even if the
        // secure click ends before the release.
        _clicksSecurely = _secureClick.live();
        onDown();
    };
    _touch->up = [this] { onUp(); };
    setHandCursor(true);
    spacing.setPadding(6);
    spacing.setGap(6);
}

Button::Button(const ButtonSettings& settings, std::string text, const Ref<Texture>& icon)
    : Button()
{
    Button::applySettings(settings, std::move(text), icon);
}

void Button::onDispose()
{
    Container::onDispose();
    // Cancels the waiting promise that disableWhile() made. The work of the action goes on.
    if (_pending)
        _pending->cancel();
}

void Button::applySettings(const ButtonSettings& settings, std::string text, const Ref<Texture>& icon)
{
    // Copies just the layout part of the settings. It comes first because the parts added below
    // are placed by it.
    static_cast<ButtonLayout&>(*this) = settings;
    // An existing background is kept, and so are the text settings of an existing label.
    // swapButtonSettings() is the way to replace them.
    if (settings.background && !_background)
        addBackground(settings.background);
    if (icon && !_icon)
        addIconImage(icon);
    else if (icon)
        setIconTexture(icon);
    if (!text.empty()) {
        if (!_label && settings.textSettings) {
            const auto label = make<Text>(LABEL_WIDTH, LABEL_HEIGHT);
            label->setSettings(*settings.textSettings);
            addLabel(label);
        }
        setTextLabel(std::move(text));
    }
    // The size comes last, so that it places the parts that were just added. UNSET keeps the
    // present size.
    if (settings.w != UNSET)
        setW(settings.w);
    if (settings.h != UNSET)
        setH(settings.h);
}

void Button::swapButtonSettings(const ButtonSettings& settings, bool background, bool text, bool other)
{
    if (other)
        static_cast<ButtonLayout&>(*this) = settings;
    if (background && settings.background) {
        addBackground(settings.background);
        // addBackground() doesn't show a state, so the new background must be told the current
        // one.
        onStateChanged();
    }
    if (text && _label && settings.textSettings)
        _label->setSettings(*settings.textSettings);
    // The size stays the same, but the parts are placed again by the new layout.
    resize(w(), h());
}

void Button::setState(State state)
{
    if (_state == state)
        return;
    _state = state;
    onStateChanged();
}

void Button::setEnabled(bool enabled)
{
    // While work is pending, only the field changes. The end of the work then shows the result.
    if (std::exchange(_enabled, enabled) != enabled && !_pending)
        showEnabled();
}

void Button::showEnabled()
{
    // Whoever still holds the button meant what it did before.
    if (!enabled())
        endTaps();
    setHandCursor(enabled());
    setState(enabled() ? idleState() : State::Disabled);
}

void Button::setSelected(bool selected)
{
    if (_selected == selected)
        return;
    _selected = selected;
    setState(idleState());
}

void Button::onStateChanged()
{
    if (_look)
        return _look->show(*_background, _state);
    // Without a look, the state shows as the opacity of the whole button. The table is indexed by
    // the value of State, so a new or moved state needs a change here too.
    constexpr double ALPHAS[] { 1, 0.6, 0.3, 0.8 };
    setAlpha(ALPHAS[std::size_t(_state)]);
}

void Button::onDown()
{
    if (enabled())
        setState(State::Down);
}

void Button::onUp()
{
    if (enabled())
        setState(idleState());
}

// Clicks without a touch, so the button never shows the Down state and the secure click plays no
// part.
void Button::press()
{
    if (!enabled())
        return;
    // Ends the input of a text field that has the focus.
    if (Stage* const on = stage())
        on->signalPressed.dispatch(*this);
    // onClick() tests enabled() again, which matters because a listener of the signal may have
    // disabled the button.
    onClick();
}

void Button::enableSecureClick()
{
    // Without a syncClickListener, clicks stay with the touch listener.
    if (!syncClickListener)
        return;
    _secureClick = syncClickListener->addListener(*this, [this] {
        // Like a tap, the click must have begun here, and not on a dialog that covers the button.
        if (_clicksSecurely && _touch->isDown() && !_touch->isDragging())
            onClick();
    });
}

void Button::onClick()
{
    // The button may have left the stage while the finger was down.
    if (!enabled() || !click || !stage())
        return;
    auto work = click();
    // Even an action that returns no promise disables the button for the minimum time, which holds
    // off a quick second tap.
    if (minClickDisabledTime > 0ms)
        work = work ? delay(*work, minClickDisabledTime) : delay(minClickDisabledTime);
    // The action may have disabled or disposed of the button itself. In that case its work isn't
    // waited for, and a later setEnabled(true) takes effect at once.
    if (work && _enabled && !disposed())
        disableWhile(*work);
}

void Button::disableWhile(Promise<> work)
{
    work.otherwise(reportUnhandled); // often nobody else hears of its failure
    // A new promise, so that cancelling it doesn't cancel the work itself.
    _pending = maxClickDisabledTime > 0ms ? timeout(work, maxClickDisabledTime) : resolvedWith(work);
    // _pending must be set by now, because enabled() depends on it.
    showEnabled();
    _pending->after(life(), [this] {
        // A later work may have begun, which now disables the button.
        if (_pending && !_pending->completed())
            return;
        _pending.reset();
        showEnabled();
    });
}

void Button::addBackground(Ref<IButtonBackground> look)
{
    if (_background)
        _background->removeFromParent(true);
    _look = std::move(look);
    _background = _look ? _look->create() : nullptr;
    // Index 0 keeps the background beneath the other parts. It gets its size from the next setW()
    // and setH().
    if (_background)
        insertChild(_background, 0);
}

void Button::setBackground(State state, Ref<Texture> texture)
{
    // Has no effect on a background of another kind. The changed look replaces the old one for
    // this button, while the display object stays and is shown anew.
    if (const auto* const images = dynamic_cast<ButtonBackgroundImage*>(_look.get())) {
        _look = images->with(state, std::move(texture));
        onStateChanged();
    }
}

void Button::setBackground(State state, Color color)
{
    if (const auto* const colors = dynamic_cast<ButtonBackgroundQuad*>(_look.get())) {
        _look = colors->with(state, color);
        onStateChanged();
    }
}

void Button::addIcon(Ref<DisplayObject> icon)
{
    _icon = std::move(icon);
    if (!_icon)
        return;
    // The icon goes just beneath the label if the label is a child of the button, and otherwise on
    // top. The label moves beside it at the next setW().
    const int beneathLabel = _label ? indexOf(*_label) : -1;
    if (beneathLabel >= 0)
        insertChild(_icon, beneathLabel);
    else
        addChild(_icon);
    updateIconPosition();
}

Ref<Texture> Button::iconTexture() const
{
    const Image* image = iconImage();
    return image ? image->texture() : nullptr;
}

void Button::setIconTexture(const Ref<Texture>& texture)
{
    Image* const image = iconImage();
    if (!image || image->texture() == texture)
        return;
    image->setTexture(texture);
    // The position depends on the size of the icon, so the new texture's size must be taken over
    // first.
    image->readjustSize();
    updateIconPosition();
    setW(w()); // the label stands beside the icon
}

void Button::addLabel(Ref<Text> label)
{
    _label = std::move(label);
    if (!_label)
        return;
    _label->setPosition(innerL(), centeredY(_label->height()));
    addChild(_label);
}

void Button::addLabelText(std::string text) { addLabel(make<Text>(LABEL_WIDTH, LABEL_HEIGHT, std::move(text))); }

void Button::addTag(Ref<IconLabel> tag)
{
    _tag = std::move(tag);
    if (!_tag)
        return;
    addChild(_tag);
    updateTagPosition();
}

void Button::setTextLabel(std::string text)
{
    // Without a label, the text is dropped and not kept for a later one.
    if (_label)
        _label->setText(std::move(text));
}

void Button::setTextTag(std::string text)
{
    if (!_tag)
        return;
    // Most tags are prices. Whoever holds the button meant the former one.
    if (_tag->text() != text)
        endTaps();
    _tag->setText(std::move(text));
    // A new text can change the width of the tag, so its x is computed again.
    updateTagPosition(UPDATE_X);
}

void Button::centerIcon()
{
    _iconCentered = true;
    // innerL() and innerR() then reserve no room for the icon, and the label gets the full inner
    // width at the next setW().
    iconInLayout = false;
    if (_icon)
        updateIconPosition();
}

void Button::placeTag(TagPlace place)
{
    _tagPlace = place;
    if (_tag)
        updateTagPosition();
}

// With a left spacing of 12, an icon 30 wide and a gap of 6, the label starts at 48.
double Button::innerL() const
{
    const bool besideIcon = _icon && iconInLayout && !alignRight;
    return spacing.spacingL() + (besideIcon ? _icon->width() + spacing.gap() : 0);
}

// This is a position from the left edge, not a width: 200 wide with a right spacing of 12 and no
// icon gives 188.
double Button::innerR() const
{
    const bool besideIcon = _icon && iconInLayout && alignRight;
    return w() - spacing.spacingR() - (besideIcon ? _icon->width() + spacing.gap() : 0);
}

// Centres on the whole height and ignores margins and padding, unlike the formulas that start from
// innerT().
double Button::centeredY(double height) const { return half(h() - height) + offsetY; }

void Button::setW(double w)
{
    // The positions below read w(), so the base class must get the new width first.
    Container::setW(w);
    if (_background) {
        _background->setX(spacing.marginL);
        // Margins can exceed the width: 10 wide with margins of 16 in total gives 0, not -6.
        _background->setWidth(std::max(0.0, w - spacing.marginH()));
    }
    if (_icon)
        updateIconPosition(UPDATE_X);
    if (_label) {
        _label->setWidth(innerW());
        _label->setX(innerL());
    }
    if (_tag)
        updateTagPosition(UPDATE_X);
}

void Button::setH(double h)
{
    Container::setH(h);
    if (_background) {
        _background->setY(spacing.marginT);
        _background->setHeight(std::max(0.0, h - spacing.marginV()));
    }
    // The label is centred with the height it has, and isn't stretched.
    if (_label)
        _label->setY(innerT() + half(innerH() - _label->height()) + offsetY);
    if (_icon)
        updateIconPosition(UPDATE_Y);
    if (_tag)
        updateTagPosition(UPDATE_Y);
}

// The caller must make sure that there is an icon.
void Button::updateIconPosition(Axes restrict)
{
    const double width = _icon->width(), height = _icon->height();
    if (restrict & UPDATE_X) {
        // Aligned right, an icon 30 wide in a button of 200 with a padding of 6 stands at 164.
        // offsetX moves only a centred icon, while iconOffsetX moves it in either case.
        const double beside = alignRight ? w() - spacing.paddingR - width : spacing.paddingL;
        _icon->setX((_iconCentered ? half(w() - width) + offsetX : beside) + iconOffsetX);
    }
    if (restrict & UPDATE_Y)
        _icon->setY((_iconCentered ? centeredY(height) : innerT() + half(innerH() - height) + offsetY) + iconOffsetY);
}

void Button::updateTagPosition(Axes restrict)
{
    if (restrict & UPDATE_X) {
        // Must come before the width is read, as this tag is stretched over the room of the label.
        if (_tagPlace == TagPlace::Label)
            _tag->setW(innerW());
        const double width = _tag->w();
        // Indexed by the value of TagPlace, so the order of these three must match it.
        const double places[] { innerR() - width, double(half(w() - width) + offsetX), innerL() };
        _tag->setX(places[std::size_t(_tagPlace)]);
    }
    if (restrict & UPDATE_Y) {
        // A tag at the right is centred between the paddings, and the others on the whole height.
        const bool inside = _tagPlace == TagPlace::Right;
        _tag->setY(inside ? innerT() + half(innerH() - _tag->h()) + offsetY : centeredY(_tag->h()));
    }
}

}
