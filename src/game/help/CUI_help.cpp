/*
 * Opens the help: an index of topics, and a dialog that shows one topic. The index calls
 * showHelpPlayer(), showHelpMatch() or showHelpStrategy(). The latter two build a HelpTopic out of
 * language keys and pass it to showHelp(topic), which adds the way back to the index and fills the
 * dialog.
 */
#include "core/Log.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/help/VHelpDialog.h"
#include "game/help/VHelpsList.h"
#include "game/tutorial/CTutorial.h"

namespace game {

Promise<> CUI::showHelp()
{
    log<CUI>().info("showHelp");
    const auto index = getDialog<VHelpsList>();
    index->setup({ .list = std::vector<VHelpsList::Topic> {
                       { "help.player.carac.title", [this] { return showHelpPlayer(); } },
                       { "match.title", [this] { return showHelpMatch(); } },
                       { "strategy.title", [this] { return showHelpStrategy(); } },
                   } });
    theme().dialogAutoSize(*index);
    return showDialog(index, false);
}

Promise<> CUI::showHelp(HelpTopic topic)
{
    const auto help = getDialog<VHelpDialog>();
    // The topic is passed by value, so the way back is set on this call's own copy and replaces
    // one that a caller may have given.
    topic.summaryFn = Action([this] { return showHelp(); });
    help->setup(topic);
    theme().dialogAutoSize(*help);
    return showDialog(help, false);
}

Promise<> CUI::showHelpMatch()
{
    log<CUI>().info("showHelpMatch");
    cmain().ctutorial->learn("helpMatch");
    std::vector<std::string> topics { "league.title", "match.type.0", "match.type.2" };
    // At a rate of 0 the entry on the bonus is left out.
    if (C::MATCH_BONUS_RATE())
        topics.push_back("team.carac.matchBonus");
    return showHelp({
        .type = "match.title",
        .groups = std::vector<HelpTopic::Group> { { "match.title", topics } },
        .translationVars = Value::record({ { "challenges", C::MAX_CHALLENGES() } }),
    });
}

// Counts from 1: the key "strategy.action.new" with a count of 6 gives "strategy.action.new.1" to
// "strategy.action.new.6". A count of 0 gives an empty list.
static std::vector<std::string> numbered(const std::string& key, int count)
{
    std::vector<std::string> keys;
    for (int i = 1; i <= count; ++i)
        keys.push_back(key + "." + std::to_string(i));
    return keys;
}

// Serves other sports; American football has its own in USCUI.
Promise<> CUI::showHelpStrategy()
{
    log<CUI>().info("showHelpStrategy");
    cmain().ctutorial->learn("helpStrategy");
    return showHelp({
        .type = "strategy.title",
        .groups
        = std::vector<HelpTopic::Group> {
            { "strategy.title", { "strategy.formation.title", "strategy.type.base", "strategy.action.title" } },
            { "strategy.formation.new", numbered("strategy.formation.new", 4) },
            { "strategy.action.new", numbered("strategy.action.new", 6) },
            { "help.strategy.editor", { "strategy.action.test", "strategy.action.next" } },
        },
        .loadImages = true,
    });
}

}
