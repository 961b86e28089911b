#include "ScreenTest.h"
#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/building/Building.h"
#include "game/building/VBuildingDialog.h"
#include "game/building/VBuildingListDialog.h"
#include "game/building/VBuildingUnlockListDialog.h"
#include "game/country/VCountrySelect.h"
#include "game/finance/VSalariesPayed.h"
#include "game/market/VPremiumConfirm.h"
#include "game/team/Team.h"
#include "game/team/VTeamInfoDialog.h"
#include "game/view/warn.h"

namespace {

struct DialogTest : ScreenTest {
    template <class T> Ref<T> open(const typename T::Data& data)
    {
        const auto dialog = G::theme().createDialog<T>();
        dialog->setup(data);
        G::theme().dialogAutoSize(*dialog);
        stage.addChild(dialog);
        return dialog;
    }
    static Ref<BuildingType> type(const std::string& name, std::vector<int> max, int number)
    {
        const auto made = make<BuildingType>();
        made->type = name;
        made->max = std::move(max);
        made->number = number;
        made->levelMax = 10;
        made->valueRate = 0.1;
        made->valuePow = 1;
        made->costBase = 3;
        return made;
    }
};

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
    tap(stage, shop->name());
    EXPECT_EQ(chosen, "shop");
    dialog->setup({ .availableBuildingTypes = nullptr });
    EXPECT_TRUE(shows(G::lang().t("error.noBuilding")));
}

TEST_F(DialogTest, TellsWhatALevelOfTheStadiumAllows)
{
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

TEST_F(DialogTest, ThePriceTurnsRedWhenTheMoneyGoes)
{
    const auto team = make<Team>();
    const auto building = make<Building>(type("snack", { 1 }, 0));
    const auto price = G::lang().number(building->upgradeCost());
    team->updateBalances({ { "money", building->upgradeCost() } });
    open<VBuildingDialog>({ .team = team, .building = building, .buildFn = [] { } });
    EXPECT_EQ(find(stage, price)->color(), 0xffffffu);
    team->updateBalances({ { "money", building->upgradeCost() - 1 } });
    EXPECT_EQ(find(stage, price)->color(), WARNING_COLOR);
}

TEST_F(DialogTest, SavesNoClubWithoutAName)
{
    const auto team = make<Team>();
    team->country = "us";
    std::string saved;
    const auto save = [&](const Ref<Team>& edited) {
        saved = edited->name();
        return std::optional<Promise<>>();
    };
    const auto dialog = open<VTeamInfoDialog>({ .team = team, .saveFn = save });
    tap(stage, "Ok");
    EXPECT_EQ(saved, "");
    team->setName("Bears");
    dialog->setup({ .team = team });
    tap(stage, "Ok");
    EXPECT_EQ(saved, "Bears");
}

TEST_F(DialogTest, AsksWithATextForEachPurchase)
{
    const auto dialog = open<VPremiumConfirm>({ .premium = 1500, .action = "buyBuilder" });
    EXPECT_TRUE(shows("1,500") && shows("Hire another builder for 1,500 gems? He stays for good."));
    dialog->setup({ .action = "somethingNew" });
    EXPECT_TRUE(shows("Spend 1,500 gems?"));
}

TEST_F(DialogTest, ListsACountryThatIsMissing)
{
    open<VCountrySelect>({ .country = "fi", .countries = std::vector<std::string> { "us", "de" } });
    EXPECT_TRUE(shows(C::countryName("fi")) && shows(C::countryName("de")));
}

TEST_F(DialogTest, SortsCountriesAsTheAlphabetDoes)
{
    open<VCountrySelect>(
        { .country = "Ghana", .countries = std::vector<std::string> { "Grèce", "États-Unis", "Géorgie" } });
    double above = -1;
    for (const auto* country : { "États-Unis", "Géorgie", "Ghana", "Grèce" }) {
        const double y = find(stage, country)->getBounds(stage).y;
        EXPECT_GT(y, above) << country;
        above = y;
    }
}

TEST_F(DialogTest, AddsUpTheBooks)
{
    const auto dialog = open<VSalariesPayed>({ .salaries = -500, .days = 3, .sponsor = 2000 });
    EXPECT_TRUE(shows("+2,000") && shows("-2,500") && shows("-500") && shows("-1,500"));
    dialog->setup({ .salaries = 500, .days = 1 });
    EXPECT_TRUE(shows("+500"));
    EXPECT_FALSE(shows("+1,500") || shows("Total x1d"));
}
