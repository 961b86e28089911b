/*
 * Puts single dialogs and pages on a stage with data made by hand, then checks the texts, colours
 * and places they show and the callbacks a tap sets off. A view is opened with its data, and a
 * later setup() names just the fields that change, relying on the others to keep their values.
 * Several tests change a view between the press and the release of a finger, where the tap may
 * count only if it still means the same thing.
 */
#include "ScreenTest.h"
#include "core/Lang.h"
#include "framework/MiniGameDisplay.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/building/Building.h"
#include "game/building/VBuildingDialog.h"
#include "game/building/VBuildingListDialog.h"
#include "game/building/VBuildingUnlockListDialog.h"
#include "game/country/VCountrySelect.h"
#include "game/finance/VSalariesPayed.h"
#include "game/league/VLeague.h"
#include "game/market/PremiumPack.h"
#include "game/market/VPremiumConfirm.h"
#include "game/market/VPremiumPackDialog.h"
#include "game/match/CMatch.h"
#include "game/match/VMatchItem.h"
#include "game/match/VMatches.h"
#include "game/team/Team.h"
#include "game/team/VTeamInfoDialog.h"
#include "game/tournament/VTournamentTree.h"
#include "game/view/warn.h"

namespace {

struct DialogTest : ScreenTest {
    // The stage keeps the dialog even if the caller drops the reference, so dialogs opened in a
    // loop pile up. Each has to be disposed of or removed before the next, or its texts would
    // still be found.
    template <class T> Ref<T> open(const typename T::Data& data)
    {
        const auto dialog = G::theme().createDialog<T>();
        dialog->setup(data);
        G::theme().dialogAutoSize(*dialog);
        stage.addChild(dialog);
        return dialog;
    }
    // The entries of max are stadium levels, each of which allows one more building. At stadium
    // level 4, { 1, 3, 9 } has two entries reached, so with a number of 1 the list shows 1/2.
    static Ref<BuildingType> type(const std::string& name, std::vector<int> max, int number)
    {
        const auto made = make<BuildingType>();
        made->type = name;
        made->max = std::move(max);
        made->number = number;
        // Level 10 thus has no next level, which the gear case of the figures test relies on.
        made->levelMax = 10;
        // With a power of 1 the value changes by a tenth per level, so the expected figures are
        // round: level 2 gives 120% and level 3 gives 130%.
        made->valueRate = 0.1;
        made->valuePow = 1;
        made->costBase = 3;
        return made;
    }
};

// Returns the first letters of the colours of the badges that show, in the order of their places.
std::string badges(const Group& in)
{
    std::string colours;
    for (const auto& child : in.children()) {
        // A hidden child, or one that is no group, leaves this null. The cast below then yields
        // null as well, and the child adds no letter.
        const auto* const group = child->visible() ? dynamic_cast<const Group*>(child.get()) : nullptr;
        if (!dynamic_cast<const VLeagueRanking*>(group)) {
            colours += group ? badges(*group) : "";
            continue;
        }
        // The first image of a badge is taken as its background. The dash stays if it matches none
        // of the three textures, else the colour's first letter replaces it.
        const auto look = first<Image>(*group)->texture();
        colours += '-';
        for (const auto* colour : { "orange", "green", "blue" })
            if (look == G::theme().texture(std::string("position_background_") + colour))
                colours.back() = *colour;
    }
    return colours;
}

}

TEST_F(DialogTest, OffersEveryTypeAndTellsWhenThereIsNone)
{
    const auto snack = type("snack", { 1, 3, 9 }, 1), shop = type("shop", { 2 }, 0);
    std::string chosen;
    const auto dialog = open<VBuildingListDialog>({ .buildingTypes = std::vector { snack, shop },
        .availableBuildingTypes = std::vector { snack },
        .stadiumLevel = 4,
        .selectFn = [&](const Ref<BuildingType>& picked) { chosen = picked->type; } });
    EXPECT_TRUE(shows("1/2") && shows("0/1"));
    EXPECT_FALSE(shows(G::lang().t("error.noBuilding")));
    EXPECT_TRUE(dialog->getItem(*shop));
    EXPECT_FALSE(dialog->getItem(*type("bank", {}, 0)));
    // The shop is not among the available types, but it is listed and a tap still picks it.
    tap(stage, shop->name());
    EXPECT_EQ(chosen, "shop");
    dialog->setup({ .availableBuildingTypes = nullptr });
    EXPECT_TRUE(shows(G::lang().t("error.noBuilding")));
}

TEST_F(DialogTest, TellsWhatALevelOfTheStadiumAllows)
{
    // Two are built while level 1 allows only one, so the built count is capped there: 1/1 at
    // level 1 and 2/2 at level 2.
    const auto snack = type("snack", { 1, 2 }, 2);
    open<VBuildingUnlockListDialog>(
        { .list = std::vector<std::vector<Ref<BuildingType>>> { { snack }, { snack }, { snack }, {} },
            .stadium = type("stadium", {}, 1),
            .stadiumLevel = 1 });
    EXPECT_TRUE(shows("Level 1") && shows("Level 2") && shows("Level 3"));
    EXPECT_FALSE(shows("Level 0"));
    EXPECT_TRUE(shows("1/1") && shows("2/2"));
}

TEST_F(DialogTest, ShowsTheFiguresOfABuilding)
{
    // An empty text stands for a level that must not show: a building of level 0 has no present
    // value, and one of level 10 has no next.
    const struct {
        std::string type;
        int level;
        std::string now;
        std::string next;
    } cases[] {
        { "training", 0, "", "110%" },
        { "training", 2, "120%", "130%" },
        { "strategy", 1, "+10%", "+20%" },
        { "infirmary", 9, "-90%", "-100%" },
        { "gear", 10, "-100%", "" },
    };
    for (const auto& [name, level, now, next] : cases) {
        const auto dialog
            = open<VBuildingDialog>({ .building = make<Building>(type(name, { 1 }, 0), level), .buildFn = [] { } });
        EXPECT_EQ(shows("Level " + std::to_string(level)), !now.empty()) << name;
        EXPECT_EQ(shows("Level " + std::to_string(level + 1)), !next.empty()) << name;
        EXPECT_TRUE((now.empty() || shows(now)) && (next.empty() || shows(next))) << name << level;
        EXPECT_TRUE(shows(level ? "Upgrade" : "Build"));
        dialog->dispose();
    }
}

TEST_F(ShownStartTest, TheHelpTellsFiguresOfTheTables)
{
    start();
    // The figures stand inside longer texts, so part of a box's text is enough. The second that
    // passes first lets the help open.
    const auto tells = [&](const std::string& part) {
        program.loop.advance(1s);
        return first<TextBox>(
            *main().display->root(), [&](const TextBox& box) { return box.text().find(part) != std::string::npos; });
    };
    main().cui->showHelpPlayer();
    EXPECT_TRUE(tells("retire at 32."));
    EXPECT_TRUE(tells("from level 4 of your stadium on."));
    main().cui->showHelpMatch();
    EXPECT_TRUE(tells("5 challenges a day."));
}

TEST_F(DialogTest, ThePriceTurnsRedWhenTheMoneyGoes)
{
    const auto team = make<Team>();
    const auto building = make<Building>(type("snack", { 1 }, 0));
    const auto price = G::lang().number(building->upgradeCost());
    team->updateBalances({ { "money", building->upgradeCost() } });
    open<VBuildingDialog>({ .team = team, .building = building, .buildFn = [] { } });
    EXPECT_EQ(find(stage, price)->color(), 0xffffffu);
    // One less than the cost is enough. The dialog is not set up again, so it has to follow the
    // team's balance by itself.
    team->updateBalances({ { "money", building->upgradeCost() - 1 } });
    EXPECT_EQ(find(stage, price)->color(), WARNING_COLOR);
}

TEST_F(DialogTest, AFingerThatRestsOnUpgradePaysNoOtherPrice)
{
    const auto building = make<Building>(type("snack", { 1 }, 0), 1);
    int orders = 0;
    const auto dialog = open<VBuildingDialog>({ .building = building, .buildFn = [&] { ++orders; } });
    // Changes the cost while the finger is down. The first press(9) raises it from 3 to 9, so the
    // release must not order. The second finds 9 already shown and orders once, which proves that
    // update() alone does not cancel a press.
    const auto press = [&](int cost) {
        drag(find(stage, "Upgrade")->toStage({ 9, 9 }), {}, [&] {
            building->type->costBase = cost;
            dialog->update();
        });
        return orders;
    };
    EXPECT_EQ(press(9), 0);
    EXPECT_EQ(press(9), 1);
}

TEST_F(DialogTest, SavesNoClubWithoutAName)
{
    const auto team = make<Team>();
    team->country = "us";
    std::string saved;
    const auto save = [&](const Ref<Team>& edited) {
        saved = edited->name();
        // An empty optional means that there is no request to wait for.
        return std::optional<Promise<>>();
    };
    const auto dialog = open<VTeamInfoDialog>({ .team = team, .saveFn = save });
    tap(stage, "Ok");
    EXPECT_EQ(saved, "");
    team->setName("Bears");
    // Only the team is passed, so the second tap reaches the save function given when the dialog
    // was opened.
    dialog->setup({ .team = team });
    tap(stage, "Ok");
    EXPECT_EQ(saved, "Bears");
}

TEST_F(DialogTest, AsksWithATextForEachPurchase)
{
    const auto dialog = open<VPremiumConfirm>({ .premium = 1500, .action = "buyBuilder" });
    EXPECT_TRUE(shows("1,500") && shows("Hire another builder for 1,500 gems? He stays for good."));
    // An action without a text of its own falls back to the general question, with the price kept
    // from the first setup.
    dialog->setup({ .action = "somethingNew" });
    EXPECT_TRUE(shows("Spend 1,500 gems?"));
}

TEST_F(DialogTest, ListsACountryThatIsMissing)
{
    // The chosen country is not in the list, and the dialog has to add it.
    open<VCountrySelect>({ .country = "fi", .countries = std::vector<std::string> { "us", "de" } });
    EXPECT_TRUE(shows(C::countryName("fi")) && shows(C::countryName("de")));
}

TEST_F(DialogTest, SortsCountriesAsTheAlphabetDoes)
{
    // Comparing UTF-8 bytes would give Ghana, Grèce, Géorgie, États-Unis, as an accented letter
    // starts with a higher byte than any plain one. Ghana comes only from the chosen country and
    // still has to take its sorted place.
    open<VCountrySelect>(
        { .country = "Ghana", .countries = std::vector<std::string> { "Grèce", "États-Unis", "Géorgie" } });
    // Starts below zero so that a first row at 0 passes.
    double above = -1;
    for (const auto* country : { "États-Unis", "Géorgie", "Ghana", "Grèce" }) {
        const double y = find(stage, country)->getBounds(stage).y;
        EXPECT_GT(y, above) << country;
        above = y;
    }
}

// Clubs rise by three levels (orange), two (green) or one (blue), as far as there are better leagues.
TEST_F(ScreenTest, ABadgeShowsHowFarAPlaceOfTheLeagueRises)
{
    const auto league = make<League>();
    for (int place = 0; place < int(C::LEAGUE_TEAMS); ++place) {
        league->teams.push_back(make<LeagueTeam>());
        league->teams.back()->team = make<Team>();
        // Places count from 0 here.
        league->teams.back()->ranking = place;
    }
    const auto page = open<VLeague>({ .league = league, .rewards = C::leagueRewards(1) });
    page->resize(960, 800); // room for all places
    // The groups of a cup have no levels.
    const std::tuple<unsigned, unsigned, const char*> cases[] { { 1, 27, "oggbbbbbb-----" },
        { 25, 27, "gggbbbbbb-----" }, { 26, 27, "bbbbbbbbb-----" }, { 27, 27, "--------------" },
        { 0, 0, "--------------" } };
    // The steps left cap the rise: at level 25 of 27 only two remain, so the first place turns
    // from orange to green, and at 26 all nine rising places are blue. Both tabs must agree.
    for (const auto& [level, best, places] : cases)
        for (const int tab : { VLeague::Ranking, VLeague::Rewards }) {
            league->level = level;
            league->maxLevel = best;
            // The league is changed in place and not passed again, so setup() has to read its
            // levels anew.
            page->setup({ .tab = tab });
            EXPECT_EQ(badges(*page), places) << "level " << level << ", tab " << tab;
        }
}

// Matches of others are new objects each time.
TEST_F(ScreenTest, AMatchIsChosenWhileTheListIsLoadedAnew)
{
    const auto load = [](int id) {
        const Value side = Value::record({ { "teamId", 77 } });
        return std::vector { G::game().cmatch->handleMatch({ { "matchId", id }, { "dom", side }, { "ext", side } }) };
    };
    int chosen = 0;
    const auto page = open<VMatches>(
        { .live = true, .matches = load(9001), .selectFn = [&](const Ref<Match>& match) { chosen = match->matchId; } });
    // Taken once as a point on the stage, since loading anew may replace the row itself.
    const Point row = part<VMatchItem>(*page).toStage({ 20, 23 });
    // The object under the finger is a new one with the same id, so the tap must be matched by id.
    drag(row, {}, [&] { page->setup({ .matches = load(9001) }); });
    EXPECT_EQ(chosen, 9001);
    chosen = 0;
    drag(row, {}, [&] { page->setup({ .matches = load(9002) }); });
    EXPECT_EQ(chosen, 0) << "another match has come under the finger";
}

// The columns of a tournament of 32 clubs are higher than the window, and each is half as high as the one before.
TEST_F(ScreenTest, ATreeDraggedAsideKeepsTheSameMatchesInSight)
{
    const auto tree = make<VTournamentTree>(230, 94);
    stage.addChild(tree);
    tree->resize(920, 420);
    VTournamentTree::Steps rounds;
    // Makes rounds of 16, 8, 4, 2 and 1 empty entries, and ends when 1 / 2 gives 0.
    for (std::size_t matches = 16; matches; matches /= 2)
        rounds.emplace_back(matches);
    tree->setup({ .steps = rounds });
    const auto touch = [&] { drag({ 600, 200 }, {}); };
    const auto wheel = [&] { tree->stopScroll(); };
    // The lambdas differ in type, so each is wrapped in Fn to share one list. The snap back has to
    // end in the same place undisturbed, after a touch and after a stop.
    for (const auto& interrupt : { Fn<void()>([] { }), Fn<void()>(touch), Fn<void()>(wheel) }) {
        tree->scrollTo(0, -500);
        // A pull of 110 to the left is too short to change the column, so x returns to 0 and the
        // height must come back with it.
        drag({ 600, 200 }, { { 490, 200 } });
        program.loop.advance(50ms);
        interrupt();
        program.loop.advance(1s);
        EXPECT_EQ(tree->content().x(), 0);
        EXPECT_NEAR(tree->content().y(), -500, 5);
    }
}

TEST_F(ScreenTest, ATapCountsWhileATreeIsLoadedAgain)
{
    const auto tree = make<VTournamentTree>(230, 94);
    stage.addChild(tree);
    tree->resize(920, 420);
    int told = 0;
    const auto load = [&](int firstId) {
        // A first round of two matches and a final whose match is still null, which setup() has to
        // accept.
        VTournamentTree::Steps rounds { {}, { nullptr } };
        for (const int id : { firstId, firstId + 1 })
            rounds[0].emplace_back(make<Match>())->matchId = id;
        tree->setup({ .steps = rounds, .selectFn = [&](const Ref<Match>& match) { told = match->matchId; } });
    };
    load(1);
    drag({ 100, 50 }, {}, [&] { load(1); });
    // Reads the id and clears it in one step, so the next check cannot see the old one.
    EXPECT_EQ(std::exchange(told, 0), 1);
    drag({ 100, 50 }, {}, [&] { load(7); });
    EXPECT_EQ(told, 0) << "another tournament has begun";
}

TEST_F(DialogTest, TellsHowFarAnOfferLiftsTheClub)
{
    const auto league = make<League>();
    const auto team = make<Team>();
    // The offer adds this one level to the level reached by the ranking.
    team->premiumPack->leagueLevel = 1;
    league->maxLevel = 27;
    // Ranks count from 1 here. First place lifts level 16 by three to 19 but level 17 by two,
    // ninth place lifts by one, and tenth leaves 24 as it is.
    const struct {
        int level;
        unsigned rank;
        const char* text;
    } cases[] { { 16, 1, "level 19. With this offer it is level 20" },
        { 17, 1, "level 19. With this offer it is level 20" }, { 17, 9, "level 18. With this offer it is level 19" },
        { 24, 10, "level 24. With this offer it is level 25" } };
    for (const auto& [level, rank, text] : cases) {
        league->level = unsigned(team->level = level);
        team->leagueRanking = rank;
        open<VPremiumPackDialog>({ .team = team, .league = league, .buyFn = nullptr });
        EXPECT_TRUE(shows("You would start the next season at " + std::string(text) + ".")) << level;
        // The first two cases expect the same text, so a dialog left behind would let the second
        // pass.
        stage.removeChildren(0, -1, true);
    }
}

TEST_F(DialogTest, AddsUpTheBooks)
{
    // The salaries are the daily balance with the sponsor already counted: -500 less 2,000 gives
    // wages of -2,500, and three days make -1,500.
    const auto dialog = open<VSalariesPayed>({ .salaries = -500, .days = 3, .sponsor = 2000 });
    EXPECT_TRUE(shows("+2,000") && shows("-2,500") && shows("-500") && shows("-1,500"));
    // The total must come from the unrounded value: -14.29 shows as -14, but seven days make -100
    // and not -98.
    dialog->setup({ .salaries = -100 / 7.0, .days = 7, .sponsor = 0 });
    EXPECT_TRUE(shows("-14") && shows("-100"));
    // A single day needs no line for the total.
    dialog->setup({ .salaries = 500, .days = 1 });
    EXPECT_TRUE(shows("+500"));
    EXPECT_FALSE(shows("+1,500") || shows("Total x1d"));
}
