#include "StartTest.h"
#include "Tap.h"
#include "core/Lang.h"
#include "game/CUI.h"
#include "game/facebook/CFacebook.h"
#include "game/team/Team.h"
#include "services/ExternalAPI.h"
#include "services/twitter/TwitterAPI.h"

#include <SDL2/SDL_events.h>

namespace {

struct Twitter : services::TwitterAPI {
    Promise<bool> showTweetDialog(const Tweet&) override
    {
        ++shown;
        return resolvedWith(true);
    }
    int shown = 0;
};

// The game in a web page, which lets windows open only inside the event of a click.
struct EmbeddedTest : ShownStartTest {
    EmbeddedTest()
    {
        start();
        main().cui->hideAllDialogs(); // the club's name
        program.loop.advance(5s);
        main().cui->hideTutorial();
        program.loop.advance(1s);
    }
    Ref<MiniGame> create(const Ref<ExternalAPI>& hub) override
    {
        hub->secureClicksEnabled = true;
        hub->twitter = twitter;
        return ShownStartTest::create(hub);
    }
    std::string text(const std::string& key) { return main().lang.t(key); }
    Point placeOf(const std::string& text)
    {
        const TextBox* const box = find(window.stage(), text);
        // The middle of the box, or the origin if the text is not shown, so that the test fails on
        // its expectation and not on a null pointer.
        return box ? box->toStage({ box->boxWidth() / 2, box->boxHeight() / 2 }) : Point();
    }
    void click(Point place)
    {
        SDL_Event event {};
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = int(place.x);
        event.button.y = int(place.y);
        for (const auto type : { SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP }) {
            event.type = type;
            SDL_PushEvent(&event);
            // The loop runs between press and release, so the game handles them as separate
            // events.
            program.loop.advance(50ms);
        }
        program.loop.advance(2s);
    }

    // Member initialisers run before the constructor's body, so this exists by the time start()
    // needs create().
    Ref<Twitter> twitter = make<Twitter>();
};

TEST_F(EmbeddedTest, EachShowingSharesOnce)
{
    for (int showings = 1; showings <= 2; ++showings) {
        main().cfacebook->showShare({ .type = "match" }).silent();
        program.loop.advance(1s);
        click(placeOf(text("lib.fb.tweet")));
        // A handler left over from the first showing would make the count 3 after the second.
        EXPECT_EQ(twitter->shown, showings);
    }
}

TEST_F(EmbeddedTest, AFreeOfferIsNotTakenThroughADialog)
{
    // The pack of 10 costs nothing, which makes it the free offer.
    main().config.set("healPremiumCosts", { { "10", 0 }, { "25", 11 }, { "60", 24 } });
    main().cui->showShop("heal").silent();
    program.loop.advance(2s);
    // Measured before the alert covers the shop, so both clicks hit the same point: the first must
    // change nothing, the second adds 10.
    const Point offer = placeOf(text("lib.payments.free"));
    const auto heals = main().team->heals();
    main().cui->showAlert("Hello").silent();
    program.loop.advance(1s);
    click(offer);
    EXPECT_EQ(main().team->heals(), heals);
    main().cui->hideAllDialogs();
    program.loop.advance(1s);
    click(offer);
    EXPECT_EQ(main().team->heals(), heals + 10);
}

}
