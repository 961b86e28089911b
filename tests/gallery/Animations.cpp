#include "Page.h"
#include "runtime/display/Quad.h"
#include "ui/TouchListener.h"
#include "ui/animations/CycledAnimation.h"
#include "ui/animations/OnceAnimationFlyTo.h"
#include "ui/animations/OnceAnimationShake.h"

namespace gallery {

constexpr int COINS = 8;

namespace {

    // The cycles run by themselves, the others when they are tapped.
    class Animations : public Sheet {
    protected:
        void construct() override
        {
            Sheet::construct();
            auto& cycles = samples("Back and forth");
            _gift = &cycles.add<Image>("scale", picture("gift_money"));
            _gift->alignPivot();
            _gift->setX(_gift->width() / 2);
            _gift->setY(_gift->height() / 2);
            play<CycledAnimationScale>(_gift, 0.8, 1);
            play<CycledAnimationColor>(cycles.add<Image>("colour", picture("stadium_build")), 0xffffff, 0x777777);
            auto& arrow = cycles.add<Image>("place", picture("icon_black_play"));
            play<CycledAnimation>(&arrow, State { { X, 0 } }, State { { X, 30 } }, 500ms);
            auto& text = cycles.add<Text>("text", 160, 30, "Searching...");
            play<CycleAnimationText>(text, "Searching", "Searching...");

            auto& once = samples("Tap one");
            tapped(once, "Shake", [](Container& plate) { make<OnceAnimationShake>(&plate)->play(); });
            tapped(once, "Rock",
                [](Container& plate) { make<OnceAnimationPivotShake>(&plate, 400ms, std::numbers::pi / 12)->play(); });
            tapped(once, "Fly", [this](Container& plate) { fly<OnceAnimationFlyTo>(plate); });
            tapped(once, "Burst", [this](Container& plate) { fly<OnceAnimationFlyToCloud>(plate); });
        }

    private:
        template <class T, class... Args> void play(Args&&... args) { make<T>(std::forward<Args>(args)...)->play(); }

        Container& tapped(Samples& samples, const std::string& title, const Fn<void(Container&)>& tap)
        {
            auto& plate = samples.add<Container>("");
            plate.resize(130, 60);
            plate.add<Quad>(130, 60, ROYAL);
            plate.add<Text>(130, 60, title);
            const auto touch = make<TouchListener>(&plate);
            touch->click = [&plate, tap] { tap(plate); };
            _touches.push_back(touch);
            return plate;
        }

        template <class T> void fly(Container& start)
        {
            std::vector<Ref<DisplayObject>> coins;
            for (int i = 0; i < COINS; ++i) {
                const auto coin = make<Image>(picture("icon_money"));
                Group::addChild(coin);
                coins.push_back(coin);
            }
            auto& flight = make<T>(coins, start, *_gift)->play();
            TweenUtils::onComplete(&flight, [coins] {
                for (const auto& coin : coins)
                    coin->dispose();
            });
        }

        std::vector<Ref<TouchListener>> _touches;
        Image* _gift = nullptr;
    };

    const Page page("Animations", [] { return Ref<Container>(make<Animations>()); });

}

}
