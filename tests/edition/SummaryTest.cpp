/*
 * Shows the summary of a match on a stage and checks it by the texts, pictures and buttons that
 * are visible. The fixture starts the game for its theme and texts, then fills a match and its
 * statistics by hand. Tests change these two before open() builds the page from them. The visible
 * texts are gathered into one string with a bar before each, so a single comparison covers both
 * wording and order.
 */
#include "StartTest.h"
#include "core/TimeUtils.h"
#include "edition/USPlayer.h"
#include "edition/USStatisticMatch.h"
#include "edition/VUSMatchSummary.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/match/Match.h"
#include "game/match/VMatchTimelineItem.h"
#include "game/team/Team.h"
#include "runtime/text/Characters.h"
#include "ui/Button.h"

namespace {

struct SummaryTest : StartTest {
    // The game is started first, as the pages are made by its theme.
    SummaryTest()
    {
        start();
        for (const auto& side : { &Match::dom, &Match::ext }) {
            (*match).*side = make<MatchTeam>();
            ((*match).*side)->team = make<Team>();
        }
        match->dom->team->setName("River Otters");
        match->ext->team->setName("Cedar Comets");
    }
    // Members are destroyed in reverse order, so the stage would go after match and stats.
    // Removing the pages here ends them while both still exist.
    ~SummaryTest() override { stage.removeChildren(0, -1, true); }

    // Goes through the children in order and depth first. A hidden group hides its whole content,
    // even if the children themselves are marked visible.
    static void read(const DisplayObject& object, std::string& texts)
    {
        if (!object.visible())
            return;
        if (const auto* const box = dynamic_cast<const TextBox*>(&object))
            texts += "|" + box->text();
        else if (const auto* const group = dynamic_cast<const Group*>(&object))
            for (const auto& child : group->children())
                read(*child, texts);
    }
    static std::string shown(const DisplayObject& object)
    {
        std::string texts;
        read(object, texts);
        return texts;
    }
    // The player is added to the side given by dom, also for an own goal. It needs stats, so it
    // must not be called once a test has set them to null.
    Ref<StatisticEvent> event(const char* type, bool dom, bool ownGoal = false)
    {
        const auto player = make<USPlayer>();
        player->name = "J. Hale";
        player->post = "TE";
        const auto made = make<StatisticEvent>();
        made->type = type;
        made->dom = dom;
        made->ownGoal = ownGoal;
        made->cardColor = "yellow";
        made->player = stats->side(dom).addPlayer(player);
        made->scoreDom = 7;
        made->scoreExt = 14;
        return made;
    }
    // The reference stays valid after the local one is gone because the stage holds the page until
    // its children are removed.
    VUSMatchSummary& open()
    {
        const auto page = G::theme().createDialog<VUSMatchSummary>();
        stage.addChild(page);
        page->resize(960, 560);
        page->setup({ .match = match, .stats = stats, .showFn = [] { } });
        return *page;
    }

    Stage stage;
    const Ref<Match> match = make<Match>();
    Ref<StatisticMatch> stats = make<USStatisticMatch>();
};

TEST_F(SummaryTest, AnEventStandsOnTheSideThatItCountsFor)
{
    auto& row = stage.add<VMatchTimelineItem>();
    row.setW(800);
    const auto told = [&](const Ref<StatisticEvent>& item) {
        row.setData(item);
        return shown(row);
    };
    // The home side has the name before the score and the guests have it after. An own goal by the
    // home side therefore looks like a goal of the guests, and a card shows no score.
    EXPECT_EQ(told(event("goal", true)), "|1st 15'|J. Hale (TE) 7-14");
    EXPECT_EQ(told(event("goal", false)), "|1st 15'|7-14 J. Hale (TE)");
    EXPECT_EQ(told(event("goal", true, true)), "|1st 15'|7-14 J. Hale (TE) (own goal)");
    EXPECT_EQ(told(event("card", false)), "|1st 15'|J. Hale (TE)");
    const auto hebrew = event("goal", true);
    hebrew->player->player->name = "ד. כהן";
    // The name runs from right to left and is isolated, so the post and the score after it keep
    // their order.
    EXPECT_EQ(told(hebrew), "|1st 15'|" + isolated("ד. כהן") + " (TE) 7-14");
    const auto nobody = event("injury", true);
    nobody->player = nullptr;
    EXPECT_EQ(told(nobody), "|1st 15'|");
}

TEST_F(SummaryTest, BothSidesOfAFigureShow)
{
    using Figure = VComparisonItem::Figure;
    // The expected shares follow 0.05 + 0.9 * part. Three of four gives 0.05 + 0.675 = 0.725, and
    // five of five gives 0.95, so the side with nothing keeps a visible rest. Without usable
    // figures, both get half.
    EXPECT_DOUBLE_EQ(VComparisonItem::shareOf(Figure { "", 3, 1 }), 0.725);
    EXPECT_DOUBLE_EQ(VComparisonItem::shareOf(Figure { "", 0, 0 }), 0.5);
    EXPECT_DOUBLE_EQ(VComparisonItem::shareOf(Figure { "", 5, 0 }), 0.95);
    EXPECT_DOUBLE_EQ(VComparisonItem::shareOf(Figure { "", NAN, NAN }), 0.5);
}

TEST_F(SummaryTest, OnlyAVictoryIsCelebrated)
{
    const struct {
        bool home;
        unsigned dom, ext;
        bool won;
    } cases[] { { true, 14, 7, true }, { true, 7, 7, false }, { true, 7, 14, false }, { false, 7, 14, true },
        { false, 7, 7, false }, { false, 14, 7, false } };
    // The band is recognised by its texture, and its visibility tells whether the match is
    // celebrated. A draw does not count as a victory.
    const auto isBand
        = [](const Image& image) { return image.texture() == G::theme().texture("item_background_green_dark"); };
    for (const auto& [home, dom, ext, won] : cases) {
        match->dom->team->me = home;
        match->ext->team->me = !home;
        match->dom->score = dom;
        match->ext->score = ext;
        match->dom->moneyEarned = match->ext->moneyEarned = 1000;
        EXPECT_EQ(first<Image>(open(), isBand)->visible(), won) << home << dom << ext;
        stage.removeChildren(0, -1, true);
    }
}

TEST_F(SummaryTest, APlayedMatchIsToldInFourViews)
{
    match->startTime = TimeUtils::now() - C::HOUR;
    // 45000 of 60000 in total makes the 75% expected below.
    stats->dom->ballPossessionTime = 45000;
    stats->ext->ballPossessionTime = 15000;
    auto& page = open();
    EXPECT_NE(shown(page).find("|75%"), std::string::npos) << "without events it begins with the figures";
    EXPECT_NE(shown(page).find("|0%"), std::string::npos) << "nobody has thrown a pass";
    stats->timeline.push_back(event("goal", true));
    // The page is cleaned up before it is set up again with the same objects. As there is an event
    // now, it begins with the timeline instead of the figures.
    page.cleanup();
    page.setup({ .match = match, .stats = stats });
    EXPECT_NE(shown(page).find("J. Hale (TE) 7-14"), std::string::npos);
    tap(stage, "Home team");
    // The update must not take the manager away from the view he has chosen.
    match->signalUpdated.dispatch(); // as when any match of the club has ended
    EXPECT_NE(shown(page).find("|Touchdowns"), std::string::npos);
}

TEST_F(SummaryTest, AComingMatchCanBeWatchedFromItsKickOff)
{
    match->startTime = TimeUtils::now() + C::HOUR / 2;
    stats = nullptr;
    auto& page = open();
    EXPECT_EQ(shown(page).find("|Statistics"), std::string::npos);
    // Reads the buttons anew at each call, as their state changes with time. A button has to be
    // both visible and enabled to count.
    const auto canWatch = [&] {
        return std::ranges::any_of(page.buttons->children(),
            [](const auto& button) { return button->visible() && static_cast<Button&>(*button).enabled(); });
    };
    EXPECT_FALSE(canWatch());
    // Exactly the half hour until the kick-off. The page is not set up again, so it has to notice
    // the time by itself.
    program.loop.advance(30min);
    EXPECT_TRUE(canWatch());
}

}
