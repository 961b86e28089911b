#pragma once

#include "ui/Container.h"
#include "ui/IconLabelSettings.h"
#include "ui/Image.h"
#include "ui/Text.h"

namespace ui {

// An icon beside a text. The setters of this class have both placed anew before the label is next drawn. Changes
// through label() or icon() don't, so call setText() after them.
class IconLabel : public Container {
public:
    IconLabel() = default;
    explicit IconLabel(const IconLabelSettings& settings, std::string text = {}, const Ref<Texture>& icon = nullptr);

    int gap = 0; // between icon and text; a change shows after the next call of a setter

    // Call each of these at most once.
    void addLabel(Ref<Text> label) { _label = put(std::move(label)); }
    void addIcon(Ref<DisplayObject> icon) { _icon = put(std::move(icon)); }

    Text* label() const { return _label.get(); }
    DisplayObject* icon() const { return _icon.get(); }
    // Returns null if the icon isn't an image.
    Image* iconImage() const { return dynamic_cast<Image*>(icon()); }

    const std::string& text() const;
    void setText(std::string text);
    // Animate a number in the label, which changes at most once per interval.
    Tween<Text>& tweenNumber(double from, double to, Millis time, Text::Format format = {}, Millis interval = 20ms);
    Tween<Text>& tweenInt(double from, double to, Millis time, Text::Format format = {}, Millis interval = 20ms);
    // Returns the right end of the letters.
    double textRight() const;

    HorizontalAlign horizontalAlign() const { return _horizontalAlign; }
    void setHorizontalAlign(HorizontalAlign align);
    // The side of the text on which the icon stands: Left or Right. Center is ignored.
    HorizontalAlign iconAlign() const { return _iconAlign; }
    void setIconAlign(HorizontalAlign align);

    // The size that was set, or else the size of the contents.
    double w() const override;
    double h() const override;
    void setW(double w) override;
    void setH(double h) override;

    Rectangle boundsThrough(const Matrix& matrix) const override;

protected:
    virtual void reposition() const;
    void draw(Painter& painter, const Look& look) override;

private:
    // Lets the positions follow the text while the number changes.
    Tween<Text>& placedWith(Tween<Text>& count);
    void placeLater();
    void place() const;
    void fitLabel() const;
    double gapBetween() const { return _icon && _label ? gap : 0; }

    Ref<Text> _label;
    Ref<DisplayObject> _icon;
    bool _fixedWidth = false;
    bool _fixedHeight = false;
    HorizontalAlign _horizontalAlign = HorizontalAlign::Left;
    HorizontalAlign _iconAlign = HorizontalAlign::Left;
    mutable bool _misplaced = true; // the positions must be updated
    mutable bool _shrinks = false; // the text is too long, so its letters shrink
};

}
