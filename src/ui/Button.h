#pragma once

#include "ui/Action.h"
#include "ui/ButtonBackground.h"
#include "ui/ButtonLayout.h"
#include "ui/IconLabel.h"
#include "ui/TouchListener.h"

namespace ui {

// A button with an icon, a label and a tag over a background that shows its state. It can't be pressed again while the
// promise of a click is pending, up to maxClickDisabledTime. Changes to its layout fields take effect with the next
// resize.
class Button : public Container, public ButtonLayout {
public:
    using State = ButtonState;

    Button();
    explicit Button(const ButtonSettings& settings, std::string text = {}, const Ref<Texture>& icon = nullptr);

    Action click;
    // Limits for how long a click disables the button, however long its promise takes; 0 sets no limit.
    Millis minClickDisabledTime = MIN_CLICK_DISABLED_TIME;
    Millis maxClickDisabledTime = MAX_CLICK_DISABLED_TIME;
    // Defaults for new buttons.
    static inline Millis MIN_CLICK_DISABLED_TIME { 500 };
    static inline Millis MAX_CLICK_DISABLED_TIME { 5000 };

    // The state that the button shows. Setting it neither disables nor selects the button.
    State state() const { return _state; }
    void setState(State state);

    // Whether the button can be pressed now.
    bool enabled() const { return _enabled && !_pending; }
    // Disables the button until the work ends, or until maxClickDisabledTime has passed. If several works run at once,
    // the end of the one that began last enables the button.
    void disableWhile(Promise<> work);
    // While a click or disableWhile() disables the button, the new value has no effect yet.
    void setEnabled(bool enabled);
    bool selected() const { return _selected; }
    // A selected button looks different, but can still be pressed.
    virtual void setSelected(bool selected);

    // Whether this is the main button of its dialog, which the Enter key presses. If a dialog shows several, the
    // key presses none.
    bool isMain = false;
    // Acts as if the button was tapped.
    void press();

    // In a web page that embeds the game, lets the button act inside the event of a click, since the page lets a window
    // open only then. Elsewhere, this changes nothing.
    void enableSecureClick();
    void disableSecureClick() { _secureClick.end(); }
    static inline Ref<SyncClickListener> syncClickListener; // null unless a web page embeds the game

    // Puts the icon at the right end.
    bool alignRight = false;
    // Hides taps from the views that contain the button, such as a row that can be tapped, even while the button is
    // disabled.
    bool keepsTaps = false;

    // Applies the layout and size, and adds the parts that the button lacks. A label or icon that it already has gets
    // only the new text or texture, and a background stays as it is. An empty text or icon changes nothing.
    void applySettings(const ButtonSettings& settings, std::string text = {}, const Ref<Texture>& icon = nullptr);

    // Applies the settings without the size, also to the background and the label that the button has. `other` stands
    // for the layout.
    void swapButtonSettings(
        const ButtonSettings& settings, bool background = true, bool text = true, bool other = true);

    // Replaces the background. The new one gets its size and state when those of the button next change.
    void addBackground(Ref<IButtonBackground> look);
    // Change the background of this button alone in one state. Do nothing if it isn't made of textures, or of colours.
    void setBackground(State state, Ref<Texture> texture);
    void setBackground(State state, Color color);

    // These don't remove a former icon, label or tag from the button.
    void addIcon(Ref<DisplayObject> icon);
    void addIconImage(const Ref<Texture>& texture) { addIcon(make<Image>(texture)); }
    void addLabel(Ref<Text> label);
    void addLabelText(std::string text);
    void addTag(Ref<IconLabel> tag);

    DisplayObject* background() const { return _background.get(); }
    DisplayObject* icon() const { return _icon.get(); }
    // Returns null if the icon isn't an image.
    Image* iconImage() const { return dynamic_cast<Image*>(icon()); }
    Ref<Texture> iconTexture() const;
    // Does nothing if the icon isn't an image.
    void setIconTexture(const Ref<Texture>& texture);
    Text* label() const { return _label.get(); }
    std::string textLabel() const { return _label ? _label->text() : std::string(); }
    // Does nothing without a label.
    void setTextLabel(std::string text);
    IconLabel* tag() const { return _tag.get(); }
    std::string textTag() const { return _tag ? _tag->text() : std::string(); }
    // Does nothing without a tag.
    void setTextTag(std::string text);

    // Centers the icon in the button. The label no longer leaves room for it.
    void centerIcon();
    void centerTag() { placeTag(TagPlace::Center); }
    // Puts the tag where the label is, instead of at the right.
    void setTagAsLabel() { placeTag(TagPlace::Label); }

    // The area for label and tag, at least one point wide and high.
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

    // Touches call these even while the button is disabled.
    virtual void onClick();
    virtual void onDown();
    virtual void onUp();

    virtual void onStateChanged();
    virtual void updateIconPosition(Axes restrict = UPDATE_ALL);
    virtual void updateTagPosition(Axes restrict = UPDATE_ALL);

private:
    enum class TagPlace : std::uint8_t { Right, Center, Label };

    State idleState() const { return _selected ? State::Selected : enabled() ? State::Up : State::Disabled; }
    void showEnabled();
    void placeTag(TagPlace place);
    double centeredY(double height) const;

    Ref<TouchListener> _touch;
    Handle _secureClick;
    bool _clicksSecurely = false; // whether the last touch began while secure clicks were enabled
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
    std::optional<Promise<>> _pending; // set while a click or disableWhile() disables the button
};

}
