/*
 * Opens the pages and dialogs about players, training, healing, auctions and gear with a club
 * built by hand, and taps them by the texts they show. Tests set fields of a player, an auction or
 * a piece of gear, then let the view know by a signal or another setup, and check the texts. What
 * a view would send to the server goes to functions that count or note their calls. One test
 * starts the whole game instead, because it needs the server's answers.
 */
#include "ScreenTest.h"
#include "StartTest.h"
#include "Worlds.h"
#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "edition/USPlayer.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/finance/VFinance.h"
#include "game/market/VAuctions.h"
#include "game/market/VBid.h"
#include "game/market/VGearOfferDialog.h"
#include "game/market/VGears.h"
#include "game/player/PlayerCarac.h"
#include "game/player/VPlayerDialog.h"
#include "game/team/Team.h"
#include "game/training/VInfirmary.h"
#include "game/training/VTraining.h"
#include "game/tutorial/VTooltip.h"
#include "game/worldcup/VWorldCupAuctions.h"
#include "ui/Button.h"
#include "ui/ButtonToggle.h"
#include "ui/HorizontalSelect.h"

namespace {

// Pages and dialogs about the squad, with a club made for them.
struct SquadScreensTest : ScreenTest {
    // Makes three healthy players with skills of 20, so averages begin at 20 as well. Tests change
    // what they need, and rely on an energy of 87.5 for the rest.
    SquadScreensTest()
    {
        club->me = true;
        for (const auto* name : { "Ames", "Boyd", "Cruz" }) {
            const auto player = make<USPlayer>();
            player->name = name;
            player->post = "QB";
            player->age = 24;
            // Without a speed the energy stays as set while a test lets time pass.
            player->energySpeed = 0;
            player->updateTime = TimeUtils::now();
            player->energy = 87.5;
            player->setTeam(club);
            for (const auto& skill : C::TRAINABLE_CARACS())
                player->set(skill, 20, {});
            club->players.push_back(player);
        }
    }

    const Ref<Team> club = make<Team>();
};

}

TEST_F(SquadScreensTest, OnlyTheOwnClubTrainsItsPlayers)
{
    const auto player = club->players[0];
    player->training = 2.3;
    int spent = 0;
    const auto dialog
        = open<VPlayerDialog>({ .tab = 1, .player = player, .allocateFn = [&] { ++spent; }, .sellFn = nullptr });
    // Only whole points can be assigned: of 2.3 the button offers 2.
    EXPECT_TRUE(shows("+2"));
    tap(stage, "+2");
    EXPECT_EQ(spent, 1);
    // Without scouts no player can be put up for sale.
    tap(stage, "Sale");
    // The tap has no effect while sellFn is null, so the tab of before stays.
    EXPECT_EQ(dialog->tab(), 1);
    dialog->setup({ .sellFn = [](double) { return std::optional<Promise<>>(); } });
    // A setup names just what changes. The sellFn of the line above is kept, and the sale tab now
    // opens.
    dialog->setup({ .player = club->players[1] });
    tap(stage, "Sale");
    EXPECT_EQ(dialog->tab(), VPlayerDialog::TAB_AUCTION);
    dialog->setup({ .tab = 1, .player = player });

    club->me = false;
    dialog->setup({ .player = player });
    EXPECT_FALSE(shows("+2"));
    // For a player of another club the dialog neither offers points nor opens the tab about his
    // health.
    tap(stage, "Health");
    EXPECT_EQ(dialog->tab(), 1);
}

TEST_F(SquadScreensTest, ShowsHowWellAPlayerLearns)
{
    const auto player = club->players[0];
    const auto dialog = open<VPlayerDialog>({ .player = player });
    // In a double, 0.57 * 100 and 1.13 * 100 lie just below 57 and 113, so simply cutting off the
    // decimals would show 56% and 112%. But 1.049 must not be rounded up to 105% either.
    for (const auto& [speed, shown] : { std::pair(0.57, "57%"), { 1.13, "113%" }, { 1.049, "104%" } }) {
        player->trainingSpeed = speed;
        player->signalUpdated.dispatch();
        ASSERT_TRUE(shows(shown)) << speed;
        const auto& text = *find(stage, shown);
        text.parent()->getBounds(stage); // lays the text out
        // A scale of 1 means that the text fits its place without being shrunk.
        EXPECT_EQ(text.textScale(), 1) << speed;
    }
}

TEST_F(SquadScreensTest, UpdatesAPlayersAveragesAfterATraining)
{
    const auto player = club->players[0];
    const auto dialog = open<VPlayerDialog>({ .player = player });
    EXPECT_TRUE(shows("Offense (20)"));
    // Raising one of n skills by n lifts the average by 1. With five skills, 25 + 4 * 20 = 105,
    // and 105 / 5 = 21.
    player->attackCaracs()[0]->setValue(20 + double(player->attackCaracs().size()));
    player->signalUpdated.dispatch();
    EXPECT_TRUE(shows("Offense (21)"));
    // An old match knows only the name of a player who has left his club.
    dialog->setup({ .player = make<USPlayer>() });
    // Without skills there is no average, and the label stands alone.
    EXPECT_TRUE(shows("Offense"));
}

TEST_F(SquadScreensTest, ExplainsAFigureUntilTheTabChanges)
{
    const auto dialog = open<VPlayerDialog>({ .player = club->players[0] });
    dialog->showHelp(0);
    program.loop.advance(1s);
    EXPECT_TRUE(shows("Players learn fastest when young, and retire at 32."));
    const auto& bubble = part<VTooltip>(*dialog);
    // The bubble stays in the dialog when closed, so the height of its mask tells whether it is
    // open.
    EXPECT_GT(bubble.mask()->height(), 0);
    tap(stage, "Health");
    program.loop.advance(1s);
    EXPECT_EQ(bubble.mask()->height(), 0);
}

TEST_F(SquadScreensTest, ShowsHowManyMedKitsHealAPlayer)
{
    const struct {
        double energy;
        double injuredFor;
        const char* one;
        // One med kit gives 5% of energy or takes an hour off an injury, and a part counts as a
        // whole. From 87.5 it takes 12.5 / 5 = 2.5, so 3 kits; 2 h 10 min take 3 as well. An
        // injured player is shown the kits for his injury first, not the 12 that an energy of 40
        // would need.
        const char* all;
    } cases[] { { 87.5, NAN, "+5%", "3" }, { 40, 2 * C::HOUR + 10 * C::MINUTE, "-1h", "3" }, { 100, NAN, "+5%", "0" } };
    const auto player = club->players[0];
    const auto dialog = open<VPlayerDialog>({ .tab = VPlayerDialog::TAB_HEALTH, .player = player, .team = club });
    for (const auto& [energy, injuredFor, one, all] : cases) {
        player->energy = energy;
        // Adding NAN gives NAN, which stands for no injury.
        player->injuryTime = TimeUtils::now() + injuredFor;
        player->signalUpdated.dispatch();
        EXPECT_TRUE(shows(one) && shows(all)) << energy;
    }
}

TEST_F(SquadScreensTest, WaitsForAHealBeforeTheNext)
{
    const Deferred<> healed;
    int used = 0;
    open<VPlayerDialog>({ .tab = VPlayerDialog::TAB_HEALTH,
        .player = club->players[0],
        .team = club,
        .healFn = [&](const Ref<Player>&, int heals) {
            // The promise stays open until the test resolves it, so the dialog waits for the
            // answer.
            used += heals;
            return std::optional<Promise<>>(healed.promise());
        } });
    tap(stage, "+5%");
    program.loop.advance(6s); // who buys med kits first reads a question, and then waits for two answers
    tap(stage, "+5%");
    tap(stage, "100%");
    // Just the first tap has counted. Neither the other button nor a wait of 6 s gets round the
    // heal that is under way.
    EXPECT_EQ(used, 1);
    healed.resolve();
    program.loop.advance(1s);
    tap(stage, "100%");
    // Once answered, the dialog takes taps again. The energy was not changed here, so a full heal
    // still needs 3.
    EXPECT_EQ(used, 1 + 3);
}

TEST_F(SquadScreensTest, LimitsABidToWhatTheClubCanPay)
{
    const struct {
        double value, valueMax, funds, typed;
        const char* price;
    } cases[] { { 120, NAN, 300, 50, "121" }, { 120, 200, 300, 900, "500" }, { 120, NAN, 50, 900, "121" },
        { 120, NAN, 3000, 1234, "1,234" } };
    const auto bid = make<VBid>("recruiterPoints", 10);
    const auto auction = make<Auction>();
    auction->endTime = TimeUtils::now() + 1000;
    stage.addChild(bid);
    // The lowest price is value + 1, so 50 becomes 121. The highest is the funds plus the club's
    // own valueMax, which is already set aside: 900 becomes 300 + 200 = 500. With funds of 50 the
    // highest would be below the lowest, and the lowest wins. A price between them stays as typed.
    for (const auto& [value, valueMax, funds, typed, price] : cases) {
        auction->value = value;
        auction->valueMax = valueMax;
        club->set("recruiterPoints", funds);
        bid->setup({ .offer = auction, .team = club, .price = typed });
        EXPECT_EQ(part<Input>(*bid).text(), price);
    }
    // Returns whether the small and the large step are offered. The switch comes at a value of
    // 5000.
    const auto steps = [&](double value) {
        auction->value = value;
        bid->setup({ .offer = auction, .team = club, .price = value + 1 });
        return std::pair(shows("+10"), shows("+" + G::lang().numberShort(10000)));
    };
    EXPECT_EQ(steps(4999), std::pair(true, false));
    EXPECT_EQ(steps(5000), std::pair(false, true));

    // The auction ends while the dialog is open.
    int bids = 0;
    bid->bidFn = [&](double) { return ++bids, std::optional<Promise<>>(); };
    tap(stage, "Bid");
    // Runs past the end of the auction, which was set to 1000 ms from the start. The button must
    // notice that without another setup.
    program.loop.advance(2s);
    tap(stage, "Bid");
    EXPECT_EQ(bids, 1);
}

// The tap that ends the typing of a price must not bid another one.
TEST_F(SquadScreensTest, BidsOnlyThePriceThatTheManagerHasTyped)
{
    const auto auction = make<Auction>();
    auction->value = 49;
    auction->endTime = TimeUtils::now() + C::HOUR;
    club->set("recruiterPoints", 300);
    const auto bid = make<VBid>("recruiterPoints", 10);
    stage.addChild(bid);
    bid->setup({ .offer = auction, .team = club, .price = 50 });
    std::vector<double> bids;
    bid->bidFn = [&](double price) { return bids.push_back(price), std::optional<Promise<>>(); };
    auto& input = part<Input>(*bid);
    // Types a price, lets the auction rise while the field has focus, leaves the field and taps at
    // once. The setup gives no price, so what was typed must survive it until the blur checks it.
    // The 2 s keep one call from disturbing the next.
    const auto offer = [&](const char* typed, double value) {
        input.focus();
        input.setText(typed);
        auction->value = value; // may have risen meanwhile
        bid->setup({ .offer = auction, .team = club });
        input.blur();
        tap(stage, "Bid");
        program.loop.advance(2s);
        return input.text();
    };
    // A price that had to be corrected is shown but not bid: too low or empty becomes value + 1,
    // and 301 becomes the funds of 300.
    EXPECT_EQ(offer("1", 49), "50");
    EXPECT_EQ(offer("", 49), "50");
    EXPECT_EQ(offer("301", 49), "300");
    // 100 was enough when typed, but the auction has risen to 199.
    EXPECT_EQ(offer("100", 199), "200");
    EXPECT_TRUE(bids.empty());
    // A price within the limits is bid by the same tap that ends the typing.
    EXPECT_EQ(offer("220", 199), "220");
    EXPECT_EQ(offer("$230.00.", 199), "230"); // pasted
    EXPECT_EQ(bids, (std::vector { 220., 230. }));

    // Another club bids just before the next tap.
    auction->value = 249;
    bid->setup({ .offer = auction, .team = club });
    // The price has jumped from 230 to 250 under the finger, so a tap at this moment is ignored. A
    // second later the manager could see it, and the tap counts.
    tap(stage, "Bid");
    EXPECT_EQ(bids.size(), 2);
    program.loop.advance(1s);
    tap(stage, "Bid");
    EXPECT_EQ(bids.back(), 250);

    // This bid was too low, and has raised the price.
    program.loop.advance(1s);
    auction->value = 251;
    bid->setup({ .offer = auction, .team = club });
    // Tells that the club's own bid failed. The manager is waiting for the new price then, so the
    // tap counts without the pause.
    auction->signalBid.dispatch(false);
    tap(stage, "Bid");
    EXPECT_EQ(bids.back(), 252);
}

TEST_F(SquadScreensTest, MarksPlayersAtTheLeftEndOfTheirRows)
{
    const auto& players = club->players;
    players[1]->injuryTime = TimeUtils::now() + C::HOUR;
    Ref<Player> opened;
    const auto page
        = open<VTraining>({ .team = club, .selectPlayerFn = [&](const Ref<Player>& player) { opened = player; } });
    const auto& list = part<InfiniteList>(*page);
    // A row marks its player up to about 60 from the left, and opens him beyond that: 59 and 61
    // lie on either side. The player in row 1 is injured, and a touch there neither marks nor
    // opens him.
    touchRow(list, 0, 59);
    touchRow(list, 1, 59);
    EXPECT_TRUE(players[0]->selected);
    EXPECT_FALSE(players[1]->selected);
    EXPECT_FALSE(opened);
    touchRow(list, 2, 61);
    EXPECT_EQ(opened, players[2]);
    EXPECT_FALSE(players[2]->selected);
    tap(stage, "Select all");
    EXPECT_EQ(club->selectedPlayers().size(), 2u);
    const auto& all = part<ButtonToggle>(*page);
    // The button shows whether all who can train are marked. The injured player doesn't count, so
    // two of three are enough, and marking by hand switches it as well.
    EXPECT_TRUE(all.selected());
    touchRow(list, 0, 59);
    EXPECT_FALSE(all.selected());
    touchRow(list, 0, 59);
    EXPECT_TRUE(all.selected());
    // A match has ended meanwhile, in which a selected player was injured.
    players[0]->injuryTime = TimeUtils::now() + C::HOUR;
    club->signalUpdated.dispatch();
    // The update drops the player who can no longer train. The one left is all who can, so the
    // next tap on the button takes the marks away.
    EXPECT_EQ(club->selectedPlayers(), std::vector { players[2] });
    tap(stage, "Select all");
    EXPECT_TRUE(club->selectedPlayers().empty());
}

// The second tap of a double click must not spend what the manager keeps back.
TEST_F(ShownStartTest, OnlyMarkedPlayersSpendTheirPoints)
{
    // Plays the prepared world first and then gives two of its players a point each, since playing
    // could change the points.
    host.world = [](server::Office& office) {
        played("city")(office);
        for (const int place : { 0, 1 })
            office.club->players[std::size_t(place)]->training = 1;
    };
    start();
    main().cui->showTraining();
    program.loop.advance(1s);
    const auto& players = main().team->players;
    players[0]->selected = false;
    // The first tap spends the point of the marked player. The second finds no marked player with
    // points, and must ask before it spends those of the others.
    for (int i = 0; i < 2; ++i) {
        tap(window.stage(), "Assign points");
        program.loop.advance(1s);
    }
    EXPECT_EQ(players[0]->training, 1);
    EXPECT_EQ(players[1]->training, 0);
    // Agreeing to the question spends the point that was kept back.
    tap(window.stage(), "Ok");
    program.loop.advance(1s);
    EXPECT_EQ(players[0]->training, 0);
}

TEST_F(SquadScreensTest, OffersTrainingsAgainWhenTheRunningOneEnds)
{
    club->trainingTime = TimeUtils::now() + 90 * C::SECOND;
    int ends = 0;
    const auto page = open<VTraining>({ .team = club, .trainingTypes = C::TRAINING_TYPES(), .endFn = [&] { ++ends; } });
    EXPECT_TRUE(shows("Training in progress"));
    EXPECT_FALSE(shows("Standard training"));
    // The training ends while the device sleeps. Then the page is updated before the next frame.
    program.clock.moveTo(program.clock.elapsed() + 91s);
    // The clock has jumped without the loop running, so the page learns of the end from this
    // update. The timer that is due afterwards must not report it again: endFn is called once.
    page->update();
    program.loop.advance(1s);
    EXPECT_FALSE(shows("Training in progress"));
    EXPECT_TRUE(shows("Standard training"));
    EXPECT_EQ(ends, 1);
}

TEST_F(SquadScreensTest, KeepsTheChosenMoraleUntilItIsSaved)
{
    for (const auto& player : club->players) {
        player->maxSalary = 1000;
        player->salary = 300;
    }
    const auto page = open<VFinance>({ .team = club });
    const auto& slider = *page->slider();
    const double former = slider.progress();
    // Chooses a morale at nine tenths of the slider, which nothing has saved yet. An update of the
    // club for other reasons must not throw this choice away.
    touch(slider, { slider.w() * 0.9, 10 });
    const double chosen = slider.progress();
    ASSERT_GT(chosen, former);
    club->signalUpdated.dispatch();
    EXPECT_EQ(slider.progress(), chosen);
    EXPECT_TRUE(page->submit()->enabled());
    // A salary change that is under way is known by its time. From then on the slider follows the
    // club, whose salaries are unchanged here.
    club->changeSalaryTime = TimeUtils::now() + C::DAY;
    club->signalUpdated.dispatch();
    EXPECT_EQ(slider.progress(), former) << "the club earns what the server says";
}

TEST_F(SquadScreensTest, HealsOnlyThoseWhoNeedIt)
{
    const auto& players = club->players;
    players[1]->energy = 100;
    players[2]->energy = 40;
    players[2]->injuryTime = TimeUtils::now() + 2.5 * C::HOUR;
    std::size_t healed = 0;
    open<VInfirmary>({ .team = club, .healAllFn = [&](const std::vector<Ref<Player>>& all) {
                          healed = all.size();
                          return std::optional<Promise<>>();
                      } });
    tap(stage, "Heal fully");
    // Nobody is marked yet, so there is nobody to heal.
    EXPECT_EQ(healed, 0u);
    tap(stage, "Select all");
    // The first lacks 12.5% of energy, which takes 3 kits. The last needs 3 for 2.5 hours of
    // injury and 60 / 5 = 12 for his energy. The second is at 100 and is left out.
    EXPECT_TRUE(shows("18")); // med kits: 3 for the first player, 3 + 12 for the last
    tap(stage, "Heal fully");
    EXPECT_EQ(healed, 2u);
}

TEST_F(SquadScreensTest, AsksForTheLastFilterOnly)
{
    std::vector<std::string> asked;
    const auto page = open<VAuctions>({ .team = club,
        .filterFn = [&](const std::vector<std::string>& posts) { asked.push_back(posts.empty() ? "*" : posts[0]); } });
    const auto& next = *part<HorizontalSelect>(*page).right();
    // The touches come 100 ms apart, faster than the page asks. The two posts passed on the way
    // must not be requested.
    for (int i = 0; i < 3; ++i) {
        touch(next, { 10, 10 });
        program.loop.advance(100ms);
    }
    program.loop.advance(1s);
    EXPECT_EQ(asked, std::vector<std::string> { "QB" });
    // Nothing is loaded after the manager has left the page.
    touch(next, { 10, 10 });
    // Called while the last choice still waits to be sent, which must cancel it.
    page->afterRemove();
    program.loop.advance(1s);
    EXPECT_EQ(asked.size(), 1u);
}

TEST_F(SquadScreensTest, GearThatTheClubLacksLeadsToTheShop)
{
    club->gears = { make<Gear>("helmet", 1) };
    int tab = -1;
    const auto page = open<VGears>({ .team = club, .tabFn = [&](int shown) { tab = shown; } });
    // The page reports its first tab on opening, without a tap.
    EXPECT_EQ(tab, VGears::EQUIPPED);
    const auto offer = [](double price, const char* currency) {
        const auto gear = make<Gear>("gloves", 1);
        gear->price = price;
        gear->priceType = currency;
        return gear;
    };
    // For the missing gloves the page suggests the cheapest offer for money. The one for 40 has
    // another currency, so its lower number must not win.
    page->setupShop({ offer(40, "premium"), offer(7000, "money"), offer(6000, "money") }, NAN);
    EXPECT_TRUE(shows("6k"));
    EXPECT_FALSE(shows("7k") || shows("40"));
    tap(stage, "6k");
    EXPECT_EQ(tab, VGears::SHOP);
    // The shop writes the price in full, where the suggestion had shortened it to 6k.
    EXPECT_TRUE(shows("6,000"));
}

TEST_F(SquadScreensTest, TellsHowAnAuctionHasEnded)
{
    const auto gear = make<Gear>("helmet", 1);
    // The club leads because the price has reached its own maximum and it is the team of the
    // offer.
    gear->value = gear->valueMax = 100;
    gear->team = club;
    gear->followed = true;
    gear->endTime = TimeUtils::now() + 5000;
    open<VGearOfferDialog>({ .team = club, .gear = gear, .price = 101 });
    EXPECT_TRUE(shows("You lead"));
    gear->won = true;
    // Passes the end at 5 s. No signal is sent, so the dialog must find out by the clock that the
    // auction is over.
    program.loop.advance(6s);
    EXPECT_TRUE(shows("Won"));
    EXPECT_TRUE(shows("Finished"));
    EXPECT_FALSE(shows("You lead"));
}

TEST_F(SquadScreensTest, BidsForNoGearThatIsNoBetter)
{
    const struct {
        int own, offered;
        double valueMax;
        bool canBid;
    } cases[] { { 1, 1, NAN, false }, { 2, 1, NAN, false }, { 0, 1, NAN, true }, { 1, 1, 5000, true } };
    for (const auto& [own, offered, valueMax, canBid] : cases) {
        club->gears = { make<Gear>("helmet", own) };
        const auto gear = make<Gear>("helmet", offered);
        gear->value = 100;
        gear->valueMax = valueMax;
        gear->endTime = TimeUtils::now() + C::HOUR;
        bool bids = false;
        const auto dialog = open<VGearOfferDialog>({ .team = club, .gear = gear, .price = 101, .bidFn = [&](double) {
                                                        bids = true;
                                                        return std::optional<Promise<>>();
                                                    } });
        tap(stage, "Bid");
        EXPECT_EQ(bids, canBid) << own << offered;
        // Removed so that the next tap on Bid finds the dialog of the next case.
        dialog->dispose();
    }
}

TEST_F(SquadScreensTest, BidsWithMoneyEarnedWhileTheDialogIsOpen)
{
    club->updateBalances({ { "money", 500 } });
    const auto gear = make<Gear>("helmet", 1);
    gear->value = 100;
    gear->endTime = TimeUtils::now() + C::HOUR;
    double offer = 0;
    open<VGearOfferDialog>({ .team = club, .gear = gear, .price = 101, .bidFn = [&](double price) {
                                offer = price;
                                return std::optional<Promise<>>();
                            } });
    // With 500 the step of 1000 would be out of reach. The dialog isn't set up again, so it must
    // take the new balance from the club: 101 + 1000 = 1101.
    club->updateBalances({ { "money", 5000 } });
    tap(stage, "+1k");
    tap(stage, "Bid");
    EXPECT_EQ(offer, 1101);
}

TEST_F(SquadScreensTest, TellsWhenNationalTeamsAreNoLongerForSale)
{
    const auto page = open<VWorldCupAuctions>({ .team = club,
        .auctions = VWorldCupAuctions::Auctions { make<WorldCupAuction>() },
        .lastTime = TimeUtils::now() + 1.5 * C::HOUR });
    // Started hours count in full: 1.5 h show as 2h, and the half hour that is left later shows as
    // 1h.
    EXPECT_TRUE(shows("Bidding ends within 2h"));
    program.loop.advance(1h);
    page->setupAuctions({ make<WorldCupAuction>() });
    EXPECT_TRUE(shows("Bidding ends within 1h"));
    program.loop.advance(1h);
    // An empty list after the last time replaces the countdown with the notice; the old line must
    // not stay beside it.
    page->setupAuctions({});
    EXPECT_TRUE(shows("No bidding right now. A World Cup comes every second season."));
    EXPECT_FALSE(shows("Bidding ends within 1h"));
}
