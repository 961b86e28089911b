#pragma once

#include "core/TweenUtils.h"
#include "runtime/Numbers.h"
#include "ui/TextSettings.h"

namespace ui {

// A text in the game's screens, whose look can be given by TextSettings.
class Text : public TextBox {
public:
    // A side of 0 doesn't follow the text: the letters have their smallest size until a size, settings with a size, or
    // an automatic size are set.
    explicit Text(double width = 0, double height = 0, std::string text = {});
    explicit Text(const TextSettings& settings, std::string text = {});

    const TextSettings& settings() const { return _settings; }
    // Applies the settings. The fallback font is chosen with the next change of the text.
    void setSettings(const TextSettings& settings);
    void setText(std::string text) override;
    bool isBitmapFont() const;

    // Whether the box is as wide, or as high, as its text. The setters turn autoScale on if neither holds, and off
    // otherwise.
    bool autoSizeH() const { return widthFollows(autoSize()); }
    bool autoSizeV() const { return heightFollows(autoSize()); }
    void setAutoSizeH(bool on) { setFittedSides(on, autoSizeV()); }
    void setAutoSizeV(bool on) { setFittedSides(autoSizeH(), on); }

    bool autoFill() const { return _autoFill; }
    // Lets the box grow with the text, from the next text on. Turning this off restores the former behaviour of the
    // box.
    void setAutoFill(bool on);
    // The largest size of the box with autoFill; 0 sets no limit.
    unsigned maxWidth = 0;
    unsigned maxHeight = 0;
    // Whether texts that are set from now on are converted to upper case.
    bool capitalized = false;

    // Uses the present size of the box: call this again when the size has changed.
    void centerPivot();
    // Draws a line through the text, from its lower left to its upper right corner. Null removes the line.
    void strike(const Ref<DisplayObject>& line);

    // Animate a number in the text, which changes at most once per interval. Without a format, the plain number is
    // shown.
    using Format = Fn<std::string(double)>;
    Tween<Text>& tweenNumber(double from, double to, Millis time, Format format = {}, Millis interval = 20ms);
    Tween<Text>& tweenInt(double from, double to, Millis time, Format format = {}, Millis interval = 20ms);

protected:
    // Applies only font, size, colour, weight, and the filter `style`. With a fallback, a colour other than white
    // stays.
    void useSettings(const TextSettings& settings, bool isFallback = false);
    void updateStrike();

private:
    struct Fitting {
        AutoSize autoSize;
        bool autoScale;
    };

    void setFittedSides(bool width, bool height);
    void useFontFor(const std::string& text);
    void fill(std::string text);

    TextSettings _settings;
    bool _autoFill = false;
    std::optional<Fitting> _fitting; // how the text fitted its box before autoFill
    Ref<DisplayObject> _strike;
};

}
