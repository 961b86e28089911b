/*
 * Describes in one table how each type of building is presented: its figures, its screen and its
 * hint. BuildingTip::of() settles the cases common to all types, then calls the hint function from
 * the type's entry, or collect() if the entry has none. The hint functions read the building and
 * the club and change neither. An empty BuildingTip means no hint.
 */
#include "game/building/BuildingKind.h"

#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/CUI.h"
#include "game/G.h"
#include "game/team/Team.h"

#include <algorithm>

namespace game {

// These four turn a fraction into the number shown. For 0.256, percent() gives 25,
// nearestPercent() 26, finePercent() 25.6 and increased() 125.
static double percent(double part) { return std::floor(part * 100); }
static double nearestPercent(double part) { return nearest(part * 100); }
static double finePercent(double part) { return nearest(part * 1000) / 10; }
static double increased(double part) { return 100 + percent(part); }

static BuildingTip textTip(const char* key, double delay = 0) { return { "text", G::lang().t(key), 0xffffff, delay }; }
static BuildingTip progressTip() { return { "text", G::lang().t("auction.state.inProgress"), 0x85b0f8 }; }

// The hint shows when the last training is over and a player has the energy for the next one.
static BuildingTip train(const Building&, const Team& team)
{
    const double training = team.trainingRemainingTime(), resting = team.minEnergyTrainingTime();
    // The sum is NaN if either time is, and then the hint shows at once. Otherwise the later one
    // counts: 5 minutes of training and 12 of rest delay it by 12.
    return textTip("building.type.training.name", std::isnan(training + resting) ? 0 : std::max(training, resting));
}

static BuildingTip recruit(const Building& building, const Team&)
{
    return building.isActive() ? progressTip() : textTip("auction.action.recruit");
}

static BuildingTip buyGear(const Building& building, const Team& team)
{
    if (building.isActive())
        return progressTip();
    return team.gears.size() < C::GEAR_TYPES().size() ? textTip("gears.action.buy") : BuildingTip();
}

static BuildingTip askHeals(const Building&, const Team& team)
{
    return team.guild ? textTip("guild.action.askHeals", team.guildHealRemainingTime()) : BuildingTip();
}

static BuildingTip makeRoom(const Building& bank, const Team& team)
{
    // isUpgradable() stays true during a construction, so that has to be ruled out separately.
    const bool grows = bank.isUpgradable() && !bank.isUnderConstruction();
    return grows && team.money() >= team.moneyMax() ? textTip("building.action.upgrade") : BuildingTip();
}

static BuildingTip collect(const Building& building, const Team& team)
{
    const double time = building.autoPickupTime();
    if (std::isnan(time))
        return {};
    // Turns a date into a delay. A date in the past gives a negative one, which shows the hint at
    // once.
    return { .type = team.money() >= team.moneyMax() ? "coinfull" : "coin", .delay = time - TimeUtils::now() };
}

BuildingTip BuildingTip::of(const Building& building, const Ref<Team>& team)
{
    // The order matters: a locked slot gets no hint even if it is empty, and a free slot gets its
    // hint before the club is needed. The club is dereferenced only after the null check.
    if (building.isLocked())
        return {};
    if (building.isEmpty())
        return { .type = "build" };
    if (building.level < 1 || !team)
        return {};
    const auto tip = BuildingKind::of(building.typeName()).tip;
    return (tip ? tip : collect)(building, *team);
}

// These strings and SALES must stay above ALL. Statics of one file are initialized in the order of
// their definitions, and ALL copies them.
static const std::string AUCTIONS = "buildings_auctions_finance_gear", BANK = "buildings_bank_guild_infirmary_ticket",
                         SHOP = "buildings_shop_snack_strategy_training";
static const std::vector<BuildingKind::Figure> SALES {
    { "production", "money", "", "h", nearest, &Building::production, &Building::productionNextLevel },
    { "capacity", "money", "", "", nearest, &Building::capacity, &Building::capacityNextLevel },
};

// Entries are filled by position: type, atlas, figures, screen, tip. That is why the bank has an
// empty screen before its hint. A figure without member pointers reads value() and
// valueNextLevel(), as the one named "production" does for auctions. The lambdas capture nothing,
// so that they convert to the plain function pointer in Screen.
std::vector<BuildingKind> BuildingKind::ALL {
    {},
    { "stadium", "", { { "stadiumCapacity", "fans" } },
        { [](CUI& ui) { return ui.showBuildingUnlockDialog(); }, "stadium_open", "building.action.open" } },
    { "strategy", SHOP, { { "qualityBonus", "quality", "+", "%", finePercent } },
        { [](CUI& ui) -> Promise<> { return ui.showStrategies(); }, "stadium_strategy" } },
    { "training", SHOP, { { "trainingEfficiency", "", "", "%", increased } },
        { [](CUI& ui) { return ui.showTraining(); }, "stadium_training" }, train },
    { "snack", SHOP, SALES },
    { "shop", SHOP, SALES },
    { "auctions", AUCTIONS, { { "production", "recruiterPoints", "", "h" } },
        { [](CUI& ui) { return ui.showAuctions(); }, "stadium_auctions" }, recruit },
    { "bank", BANK, { { "capacity", "money" } }, {}, makeRoom },
    { "finance", AUCTIONS, { { "sponsor", "money", "", "d" } },
        { [](CUI& ui) { return ui.showFinances(); }, "stadium_finances" } },
    { "ticket", BANK, { { "ticketPrice", "money" } } },
    { "guild", BANK, { { "warReward" } }, { [](CUI& ui) { return ui.showGuilds(); }, "empty", "guild.title" },
        askHeals },
    { "infirmary", BANK, { { "healBonus", "", "-", "%", percent } },
        { [](CUI& ui) { return ui.showInfirmary(); }, "stadium_heal" } },
    { "gear", AUCTIONS, { { "discount", "", "-", "%", nearestPercent } },
        { [](CUI& ui) { return ui.showGears(); }, "stadium_auctions" }, buyGear },
};

const BuildingKind& BuildingKind::of(std::string_view type)
{
    // A free slot's empty name matches the first entry, and an unknown type falls back to it, so
    // ALL must not be empty. The result refers into ALL and is no longer valid once the vector
    // reallocates.
    const auto found = std::ranges::find(ALL, type, &BuildingKind::type);
    return found == ALL.end() ? ALL.front() : *found;
}

}
