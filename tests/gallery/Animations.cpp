/*
 * Builds a page with two groups of animations. Those in the first group start while the page is
 * constructed; those in the second start from a button and act on that button or send coins from
 * it. The gift picture of the first group is also the goal of the coins, so it is made before any
 * button can be pressed.
 */
#include "Page.h"
#include "ui/Button.h"
#include "ui/ButtonSettings.h"
#include "ui/animations/CycledAnimation.h"
#include "ui/animations/OnceAnimationFlyTo.h"
#include "ui/animations/OnceAnimationShake.h"

namespace gallery {

// The number of coins that one press sends off.
constexpr int COINS = 8;

namespace {

    // The cycles run by themselves, the other animations when their button is pressed.
    class Animations : public Sheet {
    protected:
        void construct() override
        {
            Sheet::construct();
            auto& cycles = samples("Back and forth");
            _gift = &cycles.add<Image>("scale", picture("gift_money"));
            // The picture shall grow and shrink about its middle. Moving the pivot there would
            // shift the picture up and left by half its size, so the position makes up for it.
            _gift->alignPivot();
            _gift->setX(_gift->width() / 2);
            _gift->setY(_gift->height() / 2);
            play<CycledAnimationScale>(_gift, 0.8, 1);
            play<CycledAnimationColor>(cycles.add<Image>("colour", picture("stadium_build")), 0xffffff, 0x777777);
            auto& arrow = cycles.add<Image>("place", picture("help_button_up"));
            // The arrow slides between its place and 30 units to the right.
            play<CycledAnimation>(&arrow, Properties { { X, 0 } }, Properties { { X, 30 } }, 500ms);
            auto& text = cycles.add<Text>("text", 160, 30, "Searching...");
            play<CycleAnimationText>(text, "Searching", "Searching...");

            auto& once = samples("Once");
            button(once, "Shake", [](Button& pressed) { make<OnceAnimationShake>(&pressed)->play(); });
            // The angle is a twelfth of pi, which is 15 degrees.
            button(once, "Rock",
                [](Button& pressed) { make<OnceAnimationPivotShake>(&pressed, 400ms, std::numbers::pi / 12)->play(); });
            button(once, "Fly", [this](Button& pressed) { fly<OnceAnimationFlyTo>(pressed); });
            button(once, "Burst", [this](Button& pressed) { fly<OnceAnimationFlyToCloud>(pressed); });
        }

    private:
        // Makes an animation from the arguments and starts it at once.
        template <class T, class... Args> void play(Args&&... args) { make<T>(std::forward<Args>(args)...)->play(); }

        void button(Samples& samples, const std::string& title, const Fn<void(Button&)>& press)
        {
            const auto look = make<ButtonBackgroundImage>(picture("btn_white_up"), picture("btn_white_down"));
            look->scale9Grid = { 10, 8, 84, 36 };
            auto& button = samples.add<Button>("",
                ButtonSettings { .w = 140, .h = 56, .textSettings = letters("font_black"), .background = look }, title);
            // The handler may refer to the button because it is stored in that very button.
            button.click = [&button, press] { press(button); };
        }

        // The type of the flight is the only difference between the buttons "Fly" and "Burst", so
        // both share this code.
        template <class T> void fly(DisplayObject& start)
        {
            std::vector<Ref<DisplayObject>> coins;
            for (int i = 0; i < COINS; ++i) {
                const auto coin = make<Image>(picture("icon_money"));
                // Names the base class, so the coins go directly into the page and not through an
                // addChild of a class in between.
                Group::addChild(coin);
                coins.push_back(coin);
            }
            auto& flight = make<T>(coins, start, *_gift)->play();
            // The handler holds its own references to the coins and disposes of them when the
            // flight ends. Without this, each press would leave eight more pictures on the page.
            TweenUtils::onComplete(&flight, [coins] {
                for (const auto& coin : coins)
                    coin->dispose();
            });
        }

        Image* _gift = nullptr;
    };

    const Page page("Animations", [] { return Ref<Container>(make<Animations>()); });

}

}
