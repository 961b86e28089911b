#pragma once

#include "core/TweenUtils.h"
#include "runtime/Numbers.h"
#include "ui/TextSettings.h"

namespace ui {

// Every label, title and value on the screen.
class Text : public TextBox {
public:
    explicit Text(double width = 0, double height = 0, std::string text = {});
    explicit Text(const TextSettings& settings, std::string text = {});

    const TextSettings& settings() const { return _settings; }
    // Looks at the letters of the text only when that changes.
    void setSettings(const TextSettings& settings);
    void setText(std::string text) override;
    bool isBitmapFont() const;

    bool autoSizeH() const { return widthFollows(autoSize()); }
    bool autoSizeV() const { return heightFollows(autoSize()); }
    void setAutoSizeH(bool on) { follow(on, autoSizeV()); }
    void setAutoSizeV(bool on) { follow(autoSizeH(), on); }

    bool autoFill() const { return _autoFill; }
    // Begins with the next text, and gives back at its end how the box was before.
    void setAutoFill(bool on);
    unsigned maxWidth = 0;
    unsigned maxHeight = 0;
    // Of the next text.
    bool capitalized = false;

    void centerPivot();
    // Strikes the text out with this line, from its lower left to its upper right corner.
    void strike(const Ref<DisplayObject>& line);

    // Counts up or down.
    using Format = Fn<std::string(double)>;
    Tween<Text>& tweenNumber(double from, double to, Millis time, Format format = {}, Millis interval = 20ms);
    Tween<Text>& tweenInt(double from, double to, Millis time, Format format = {}, Millis interval = 20ms);

protected:
    // Only the letters: font, size, colour, weight and style. A colour of its own stays in a fallback.
    void useSettings(const TextSettings& settings, bool isFallback = false);
    void updateStrike();

private:
    struct Fitting {
        AutoSize autoSize;
        bool autoScale;
    };

    void follow(bool width, bool height);
    void useFontFor(const std::string& text);
    void fill(std::string text);

    TextSettings _settings;
    bool _autoFill = false;
    std::optional<Fitting> _fitting; // from before the box was filled
    Ref<DisplayObject> _strike;
};

}
