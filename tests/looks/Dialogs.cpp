/*
 * Opens the dialogs of the game by name, so that each can be looked at with suitable data. Most
 * entries of the table call the running game through G::game(), and the helpers above it fill a
 * dialog with invented figures first. The entries hold functions, so nothing is opened until one
 * is called, and the game must be running by then. The match menu is a page of its own and is
 * returned to the caller instead of being shown through the game's ui.
 */
#include "Looks.h"
#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "framework/MiniGameUI.h"
#include "framework/TutorialOptions.h"
#include "framework/view/VMiniGamePaymentDialog.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/finance/VSalariesPayed.h"
#include "game/guild/Guild.h"
#include "game/help/VHelpDialog.h"
#include "game/help/VHelpsList.h"
#include "game/match/VMatchMenu.h"
#include "game/team/Team.h"

namespace looks {

// Long enough to need several lines in a dialog, with a number and punctuation in it.
constexpr auto TEXT = "The stadium is full! All 48,000 seats are sold for the match against the Harbor Hawks.";

// Call this after setup(): the size is worked out from the dialog as it is at that moment, and
// only then is it shown.
static void openSized(const Ref<VMiniGameDialog>& dialog)
{
    G::theme().dialogAutoSize(*dialog);
    G::game().ui->showDialog(dialog, false);
}

static void openStore()
{
    const auto dialog = G::theme().createPaymentDialog();
    std::vector<Ref<PaymentItem>> items;
    for (const unsigned quantity : { 50, 120, 300, 800, 2000 }) {
        // The vector and the local Ref share one item, so what is filled in below also reaches the
        // list, even if the vector moves its elements when it grows.
        const auto item = items.emplace_back(make<PaymentItem>());
        item->quantity = quantity;
        // Whole-number division throughout: 50 has no bonus and costs $2.99, 120 has 12 and costs
        // $4.99, 2000 has 200 and costs $80.99. So both an item without a bonus and ones with a
        // bonus appear.
        item->bonus = quantity > 100 ? quantity / 10 : 0;
        item->price = "$" + std::to_string(quantity / 25) + ".99";
    }
    dialog->setup({ .items = items, .offerwallFn = nullptr });
    G::game().ui->showDialog(dialog, true);
}

static void openHelp()
{
    const auto help = G::game().ui->getDialog<VHelpDialog>();
    std::vector<std::string> fields;
    // The short names become keys for the translation, such as player.carac.age. A new field
    // therefore needs a text under that prefix.
    for (const auto* field : { "age", "quality", "salary", "moral", "energy", "energySpeed", "trainingSpeed" })
        fields.push_back(std::string("player.carac.") + field);
    // Two groups, so that a heading in the middle of the list can be seen too. The variables
    // supply the values that texts may refer to by name.
    help->setup({ .type = "help.player.carac.title",
        .groups = std::vector<HelpTopic::Group> { { "player.carac.general", fields },
            { "strategy.formation.new", { "strategy.formation.new.1", "strategy.formation.new.2" } } },
        .translationVars = Value::record({ { "age", 32 }, { "salaryLevel", 4 } }) });
    openSized(help);
}

static void openTopics()
{
    const auto topics = G::game().ui->getDialog<VHelpsList>();
    // Only the first topic has a function, which leads on to the help dialog above; the other two
    // are given a title alone.
    topics->setup({ .list = std::vector<VHelpsList::Topic> {
                        { "help.player.carac.title", openHelp }, { "match.title" }, { "strategy.title" } } });
    openSized(topics);
}

// The number of days is a parameter so that the table can show the text for one day as well as for
// several.
static void openSalaries(int days)
{
    const auto bill = G::game().ui->getDialog<VSalariesPayed>();
    // Salaries are an expense and negative, the sponsor's money is positive, so both signs appear
    // in one bill.
    bill->setup({ .salaries = -30000, .days = days, .sponsor = 120000 });
    // This dialog gets a fixed size instead of going through openSized().
    bill->resize(560, 440);
    G::game().ui->showDialog(bill, false);
}

// Shows the same tutorial step in its two forms. The target is a fixed rectangle and not a
// control, so the step does not depend on what is on the screen, and no delay holds back the
// skipping.
static void showStep(bool tooltip)
{
    G::game().ui->showTutorial({ .text = "Your players have earned training points. Spend them here.",
        .target = Rectangle { 600, 80, 120, 60 },
        .trigger = TutorialTrigger::NONE,
        .tooltip = tooltip,
        .skipDelay = 0ms });
}

// The values are plain function pointers, so a lambda here cannot capture anything; a helper with
// a parameter, such as openSalaries, is wrapped in one that passes a constant. Names must be
// unique, because a map built from a list silently keeps just one entry per key. The entry
// "member" also needs the club to be in a guild whose teams are loaded.
const std::map<std::string, void (*)()> DIALOGS {
    { "guilds", [] { G::game().cui->showGuilds(); } },
    { "ranking", [] { G::game().cui->showGuildsRanking("warPoints"); } },
    { "member", [] { G::game().cui->showGuildRightDialog(G::game().team->guild->teams.back()); } },
    { "inbox", [] { G::game().cui->showMessages(); } },
    { "letter", [] { G::game().cui->showSendMessage(); } },
    { "achievements", [] { G::game().cui->showAchievements(); } },
    { "records", [] { G::game().cui->showAchievements(1); } },
    { "tournament", [] { G::game().cui->showTournament(); } },
    { "war", [] { G::game().cui->showWar(); } },
    { "alert", [] { G::game().ui->showAlert(TEXT); } },
    { "error", [] { G::game().ui->showError("guild.noGuild"); } },
    { "question", [] { G::game().ui->showConfirm(G::lang().t("tournament.action.leave.confirm")); } },
    { "languages", [] { G::game().cui->showLangSelect(); } },
    { "stadium", [] { G::game().cui->showBuildingUnlockDialog(); } },
    { "confirm",
        [] {
            G::game().ui->showConfirm(TEXT,
                { .price = G::theme().createIconLabelImage(G::theme().texture("icon_premium"), "25"),
                    .title = "Heal him now?" });
        } },
    { "prompt", [] { G::game().ui->showPrompt("Name of the plan", "Fast wings"); } },
    { "options", [] { G::game().ui->showOptions(); } },
    { "link", [] { G::game().ui->showLink("facebook", "Harbor Hawks", "River City Bears"); } },
    { "store", openStore },
    { "bill", [] { openSalaries(1); } },
    { "bills", [] { openSalaries(3); } },
    { "help", openHelp },
    { "topics", openTopics },
    { "match-help", [] { G::game().cui->showHelpMatch(); } },
    { "strategy-help", [] { G::game().cui->showHelpStrategy(); } },
    { "step", [] { showStep(false); } },
    { "tooltip", [] { showStep(true); } },
    { "loading", [] { G::game().ui->showLoadingModal(); } },
    { "match", watchMatch },
    { "replay", watchReplay },
    { "live", watchLive },
    { "matchmaker", findOpponent },
    { "summary", readSummary },
    { "editor", drawPlay },
};

// Builds the match menu with a club of its own, so the level and the bonus set below do not touch
// the club of the running game.
static Ref<Container> createMenu()
{
    const auto menu = G::theme().createDialog<VMatchMenu>();
    const auto& lang = G::lang();
    // This is a reference into the game's configuration, so the two figures stay changed after the
    // menu is closed.
    Value& figures = G::game().config.at("data");
    figures.set("matchBonus", 2);
    figures.set("matchBonusImpact", 20);
    const auto team = make<Team>();
    team->level = 1;
    team->highestMaxSalary = 60000;
    team->matchBonus = 0.4;
    // The entries differ on purpose: one carries a number, and the world cup has no function but a
    // time. That time is counted from now, 3.4 hours or 3 hours 24 minutes ahead, so the remaining
    // time looks the same whenever the page is opened.
    menu->setup({ .items = std::vector<MenuItem> {
                      { lang.t("match.matchmaker.action.play"), "menu_training", [] {} },
                      { lang.t("match.schedule.title"), "menu_schedule", [] {}, 2 },
                      { lang.t("worldcup.title"), "menu_worldcup", nullptr, 0, TimeUtils::now() + 3.4 * C::HOUR },
                      { lang.t("league.title"), "menu_championship", [] {} },
                      { lang.t("tournament.title"), "menu_tournament", [] {} },
                      { lang.t("war.title"), "menu_guild_war", [] {} },
                  },
        .team = team,
        .helpFn = [] {},
        .matchBonusFn = [](double) {} });
    return menu;
}
const Page menu("menu", createMenu);

}
