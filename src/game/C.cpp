#include "game/C.h"

#include "core/Lang.h"
#include "game/CMain.h"
#include "game/G.h"

#include <algorithm>

namespace game {

const Value& ConfigValue::operator()() const
{
    const Value& config = G::game().config;
    return _section ? config[_section][_key] : config[_key];
}

constexpr ConfigValue LEAGUE_REWARDS { "leagueRewards" };
constexpr ConfigValue TOURNAMENT_REWARDS { "tournamentRewards" };
constexpr ConfigValue TOURNAMENT_REWARD_TYPE { "tournamentRewardType" };

Sport C::SPORT;
std::vector<std::string> C::POSTS;
std::vector<std::string> C::AUCTIONS_POSTS;
std::map<std::string, std::string, std::less<>> C::POSTS_NAMES;
std::vector<Point> C::BUILDING_POSITIONS;
std::map<std::string, std::vector<Point>, std::less<>> C::BUILDING_ICONS_POSITIONS;
std::map<std::string, std::vector<int>, std::less<>> C::BUILDING_ICONS_ANIMATIONS;
std::vector<std::optional<Point>> C::MATCHMAKER_POSITIONS;

bool C::RANKING_ENABLED() { return ConfigValue("ranking")().flag(true); }
bool C::WAR_ENABLED() { return bool(ConfigValue("guildWar", "enabled")()); }

const std::vector<std::string>& C::TRAINABLE_CARACS()
{
    static thread_local Value source;
    static thread_local std::vector<std::string> caracs;
    const Value& current = ConfigValue("trainableCaracs")();
    if (source != current) {
        source = current;
        caracs.clear();
        for (const auto& group : { ATTACK_CARACS, DEFENSE_CARACS, OTHER_CARACS })
            for (const Value& name : group().items())
                caracs.emplace_back(name.text());
    }
    return caracs;
}

std::string C::countryName(const std::string& code) { return G::lang().st(code, "lib.countries." + code); }

std::string C::postName(const std::string& post)
{
    const auto name = POSTS_NAMES.find(post);
    return name == POSTS_NAMES.end() || name->second.empty() ? post : name->second;
}

std::string C::buildingAtlas(std::string_view type, int skin)
{
    return buildingAtlasFn ? buildingAtlasFn(type, skin) : "";
}

int C::buildingSkin(int level)
{
    static constexpr Real POW { { "buildingSkinPow" } }, RATE { { "buildingSkinRate" } },
        BASE { { "buildingSkinBase" } };
    return std::max(1, toInt(nearest(std::pow(level, POW()) * RATE() + BASE())));
}

// A price in premium currency grows more slowly than what it buys.
struct Selling {
    Real rate;
    Real pow;
    Real base;

    int price(double amount) const { return toInt(std::pow(amount * rate(), pow()) + base()); }
};
constexpr Selling TIME { { { "data", "timeSellingRate" } }, { { "data", "timeSellingPow" } },
    { { "data", "timeSellingBase" } } };
constexpr Selling MONEY { { { "data", "moneySellingRate" } }, { { "data", "moneySellingPow" } },
    { { "data", "moneySellingBase" } } };

int C::timeSellingPrice(double milliseconds) { return TIME.price(milliseconds); }
int C::moneySellingPrice(int money) { return MONEY.price(money); }

int C::moneySellingMax(int premium)
{
    return toInt(std::ceil(std::pow(premium - MONEY.base() + 1, 1 / MONEY.pow()) / MONEY.rate()) - 1);
}

double C::matchBonusImpact(unsigned leagueLevel)
{
    static constexpr Real DECREASE { { "data", "matchBonusImpactDecrease" } },
        LEAST { { "data", "matchBonusMinImpact" } };
    static constexpr ConfigValue IMPACT { "data", "matchBonusImpact" };
    if (!isSet(DECREASE()))
        return Real(IMPACT, 100)();
    return std::max(std::floor(LEAST()), Real(IMPACT)() - DECREASE() * (double(leagueLevel) - 1));
}

double C::playersCaracsMax(unsigned leagueLevel)
{
    static constexpr Real POW { { "caracMaxPow" } }, RATE { { "caracMaxRate" } }, BASE { { "caracMaxBase" } };
    return std::pow(leagueLevel, POW()) * RATE() + BASE();
}

int C::salaryLevel()
{
    for (const Value& type : BUILDING_TYPES().items())
        if (type["type"].text() == "finance")
            return toInt(type["max"][0].number(0));
    return 0;
}

// Levels beyond the end of the table have its last reward; below 1 there is none.
static double rewardOf(const Value& table, int leagueLevel)
{
    const int last = std::min(leagueLevel, int(table.size()));
    return last < 1 ? 0 : table[last - 1].number(0);
}

int C::leagueReward(int leagueLevel, int place)
{
    return toInt((int(LEAGUE_TEAMS) - place) * rewardOf(LEAGUE_REWARDS(), leagueLevel));
}

std::vector<int> C::leagueRewards(int leagueLevel)
{
    std::vector<int> rewards;
    for (unsigned place = 0; place < LEAGUE_TEAMS; ++place)
        rewards.push_back(leagueReward(leagueLevel, int(place)));
    return rewards;
}

int C::tournamentReward(int leagueLevel, int step)
{
    if (step < 1)
        return 0;
    return toInt(std::max((TOURNAMENT_STEPS - std::log2(step)) * rewardOf(TOURNAMENT_REWARDS(), leagueLevel), 0.0));
}

std::string C::tournamentRewardType() { return std::string(TOURNAMENT_REWARD_TYPE().text("money")); }

std::vector<int> C::tournamentRewards(int leagueLevel)
{
    std::vector<int> rewards;
    for (unsigned step = 0; step < TOURNAMENT_STEPS; ++step)
        rewards.push_back(tournamentReward(leagueLevel, int(step)));
    return rewards;
}

Value C::MATCHMAKER_REWARDS()
{
    return { { "money", ConfigValue("matchmakerMoneyRewards")() },
        { "fans", ConfigValue("matchmakerSpectatorRewards")() } };
}

}
