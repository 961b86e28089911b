#pragma once

#include "ui/Action.h"
#include "ui/ButtonBackground.h"
#include "ui/ButtonLayout.h"
#include "ui/IconLabel.h"
#include "ui/TouchListener.h"

namespace ui {

// Something to press: an icon, a label and a tag before a background that follows its state. While the promise that a
// click returns is open, it can't be pressed again. What its layout says counts from the next size on.
class Button : public Container, public ButtonLayout {
public:
    using State = ButtonState;

    Button();
    explicit Button(const ButtonSettings& settings, std::string text = {}, const Ref<Texture>& icon = nullptr);

    Action click;
    // How long a click disables it, whatever its promise does; 0 sets no limit. They start as the ones for all.
    Millis minClickDisabledTime = MIN_CLICK_DISABLED_TIME;
    Millis maxClickDisabledTime = MAX_CLICK_DISABLED_TIME;
    static inline Millis MIN_CLICK_DISABLED_TIME { 500 };
    static inline Millis MAX_CLICK_DISABLED_TIME { 5000 };

    State state() const { return _state; }
    void setState(State state);
    bool enabled() const { return _enabled && !_pending; }
    // Disabled, as after a click that works so long.
    void holdFor(Promise<> work);
    // While a click is pending it waits all the same, and this counts from then on.
    void setEnabled(bool enabled);
    bool selected() const { return _selected; }
    virtual void setSelected(bool selected);

    // Of all that a dialog offers, what one mostly comes for.
    bool isMain = false;
    // As a tap does.
    void press();

    // The icon stands at the right end.
    bool alignRight = false;
    // What lies behind it, such as a row that can be tapped, hears none of its taps, also while it is disabled.
    bool keepsTaps = false;

    // Takes the look; what it shows already stays, with the new text or texture.
    void applySettings(const ButtonSettings& settings, std::string text = {}, const Ref<Texture>& icon = nullptr);

    // Replaces the former one. Its size and state come with the next change of the button's.
    void addBackground(Ref<IButtonBackground> look);
    void addIcon(Ref<DisplayObject> icon);
    void addIconImage(const Ref<Texture>& texture) { addIcon(make<Image>(texture)); }
    void addLabel(Ref<Text> label);
    void addLabelText(std::string text);
    void addTag(Ref<IconLabel> tag);

    DisplayObject* background() const { return _background.get(); }
    DisplayObject* icon() const { return _icon.get(); }
    // Null when the icon is something else.
    Image* iconImage() const { return dynamic_cast<Image*>(icon()); }
    Ref<Texture> iconTexture() const;
    void setIconTexture(const Ref<Texture>& texture);
    Text* label() const { return _label.get(); }
    std::string textLabel() const { return _label ? _label->text() : std::string(); }
    void setTextLabel(std::string text);
    IconLabel* tag() const { return _tag.get(); }
    std::string textTag() const { return _tag ? _tag->text() : std::string(); }
    void setTextTag(std::string text);

    // The icon in the middle of the button, out of the way of the label.
    void centerIcon();
    void centerTag() { placeTag(TagPlace::Center); }
    // The tag in place of the label, instead of at the right.
    void setTagAsLabel() { placeTag(TagPlace::Label); }

    // The room for label and tag, at least one point wide and high.
    double innerL() const;
    double innerR() const;
    double innerT() const { return spacing.spacingT(); }
    double innerB() const { return h() - spacing.spacingB(); }
    double innerW() const { return std::max(1.0, innerR() - innerL()); }
    double innerH() const { return std::max(1.0, innerB() - innerT()); }

    void setW(double w) override;
    void setH(double h) override;

    TouchListener& touchListener() const { return *_touch; }

protected:
    enum Axes : unsigned { UPDATE_X = 1, UPDATE_Y = 2, UPDATE_ALL = 3 };

    void onDispose() override;

    virtual void onClick();
    virtual void onDown();
    virtual void onUp();
    virtual void onStateChanged();
    virtual void updateIconPosition(Axes restrict = UPDATE_ALL);
    virtual void updateTagPosition(Axes restrict = UPDATE_ALL);

private:
    enum class TagPlace : std::uint8_t { Right, Center, Label };

    State restState() const { return _selected ? State::Selected : enabled() ? State::Up : State::Disabled; }
    void showEnabled();
    void placeTag(TagPlace place);
    double middle(double height) const;

    Ref<TouchListener> _touch;
    Ref<IButtonBackground> _look;
    Ref<DisplayObject> _background;
    Ref<DisplayObject> _icon;
    Ref<Text> _label;
    Ref<IconLabel> _tag;
    State _state = State::Up;
    bool _enabled = true;
    bool _selected = false;
    bool _iconCentered = false;
    TagPlace _tagPlace = TagPlace::Right;
    std::optional<Promise<>> _pending; // the work of a click
};

}
