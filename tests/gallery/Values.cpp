/*
 * Shows the controls that display or change a number: progress bars, sliders and circles. Bars and
 * sliders get their pictures and size from dress(), while circles are put together in place from
 * drawn textures. Loops make variants of one control at fixed values, and one bar moves by itself
 * to show the animation.
 */
#include "Looks.h"
#include "Page.h"
#include "runtime/display/TextureGraphics.h"
#include "ui/Callout.h"
#include "ui/ProgressCircle.h"
#include "ui/Slider.h"

namespace gallery {

constexpr Rectangle GROOVE { 14, 0, 18, 0 };

namespace {

    // A template, so that progress bars and sliders can share it: it needs nothing of the type but
    // addBackground(), addBar() and resize().
    template <class Bar> void dress(Bar& bar, const std::string& color = "slider_bar")
    {
        bar.addBackground(make<Image>(stretched("slider_background", GROOVE)));
        bar.addBar(make<Image>(stretched(color, GROOVE)));
        bar.resize(220, 26);
    }

    void addCallout(Slider& slider)
    {
        const auto bubble = make<Callout>();
        bubble->settings.padding = 8;
        bubble->addBackground(make<Quad>(1, 1, NIGHT));
        // The label starts out empty, as the text depends on the value of the slider.
        bubble->addLabel(label("", "font_white_small"));
        slider.addCallout(bubble);
    }

    class Values : public Sheet {
    protected:
        void construct() override
        {
            Sheet::construct();
            auto& bars = samples("Progress bars");
            for (const double progress : { 0.0, 0.05, 0.5, 1.0 }) {
                auto& bar = bars.add<ProgressBar>("");
                dress(bar);
                // Progress runs from 0 to 1 but is shown in percent: 0.05 becomes "5 %".
                bar.addLabel(make<Text>(letters("font_white_small"), toText(progress * 100) + " %"));
                // The label was added after dress() had set the size, so the size is set once more
                // with the label in place.
                bar.resize(220, 26);
                bar.setProgress(progress);
            }
            auto& running = bars.add<ProgressBar>("runs");
            dress(running, "slider_bar_red");
            running.setProgress(0);
            running.tweenTo(1, 5s);

            auto& sliders = samples("Sliders");
            // The sign of the step selects the variant. The slider with -1 gets a callout, the one
            // with 25 moves in steps, and its start value of 50 is two steps from zero.
            for (const double step : { -1.0, 25.0 }) {
                auto& slider = sliders.add<Slider>(step > 0 ? "in steps" : "tells its value");
                dress(slider);
                // The range is set before the value, so that 50 is the middle of it.
                slider.max = 100;
                slider.step = step;
                slider.addCursor(make<Image>(picture("slider_button")), 4);
                slider.setValue(50);
                if (step < 0)
                    addCallout(slider);
            }

            auto& pies = samples("Circles");
            // A disc with a radius of 36 loses an inner disc of 26, which leaves a ring 10 wide
            // around the point 40, 40. It is drawn once and shared by the circles below.
            const auto ring = TextureGraphics::create()
                                  .fill()
                                  .circle(36, 40, 40)
                                  .layer()
                                  .erase()
                                  .fill()
                                  .circle(26, 40, 40)
                                  .toTexture();
            for (const double progress : { 0.1, 0.25, 0.6, 1.0 }) {
                auto& pie = pies.add<ProgressCircle>("");
                pie.addBackground(make<Image>(TextureGraphics::create().fill(0, 0.6).circle(40, 40, 40).toTexture()));
                pie.addCircle(ring);
                pie.addLabel(make<Text>(letters("font_white_small"), toText(progress * 100) + " %"));
                pie.resize(80, 80);
                pie.setProgress(progress);
            }
            pies.add<RadialQuad>("", 120, 80, GOLD).setRatio(0.7);
        }
    };

    const Page page("Values", [] { return Ref<Container>(make<Values>()); });

}

}
