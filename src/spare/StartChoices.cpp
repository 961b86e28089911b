/*
 * Answers at once where there is nothing to choose, and otherwise shows an Alert on the stage and
 * turns the text of the chosen option into the result.
 */
#include "spare/StartChoices.h"

#include "core/windows/Alert.h"
#include "runtime/display/Stage.h"

#include <algorithm>

namespace spare {

// Resolves with the text of the option, not its index, so the callers must recognise options by
// their text.
static Promise<std::string> ask(Stage& stage, double height, const std::vector<AlertOption>& options,
    const std::string& text, const std::string& title)
{
    const auto alert = make<Alert>(400, height);
    alert->addTo(stage, stage.life());
    return alert->showOptions(options, text, title).then([](const AlertOption& chosen) { return chosen.text; });
}

Promise<Value> StartChoices::serverSelection(Stage& stage, int forceSelection)
{
    if (servers.size() < 2)
        return resolvedWith(servers[0]);
    // With three servers, 2 takes the last one without asking, while 3 or the default -1 opens the
    // window.
    if (forceSelection >= 0 && std::size_t(forceSelection) < servers.size())
        return resolvedWith(servers[forceSelection]);
    std::vector<AlertOption> names;
    for (const auto& server : servers.items())
        names.emplace_back(server["name"].toText());
    // Keeps the list that was offered, in case `servers` is assigned anew while the window is
    // open.
    return ask(stage, 100, names, "Select a server", "Servers").then([offered = servers](const std::string& name) {
        // The name was taken from this list, so the search relies on finding it. Of two servers
        // with equal names, the first is chosen.
        const auto chosen
            = *std::ranges::find(offered.items(), name, [](const Value& server) { return server["name"].toText(); });
        log<StartChoices>().info("selectServer:", chosen);
        return chosen;
    });
}

Promise<std::string> StartChoices::accountSelection(Stage& stage, const std::string& c, const Settings& settings)
{
    const auto& prefix = settings.testAccountPrefix;
    // Each code starts with an empty prefix, so without the first test everybody would be asked.
    if (prefix.empty() || !c.starts_with(prefix))
        return resolvedWith(std::string());
    return ask(stage, 400, { "Yes", "No" }, "Login with?\n" + c, "Account").then([c](const std::string& answer) {
        return answer == "Yes" ? c : "";
    });
}

}
