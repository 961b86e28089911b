/*
 * Connects the chat panel to the room in CChat. setupChat() gives the panel its actions,
 * showChat() fills it and starts polling, and hideChat() ends the polling. Loading, sending and
 * polling all resolve to the whole room, so the same kind of `show` function displays each result.
 */
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/building/VBuildings.h"
#include "game/building/VBuildingsUI.h"
#include "game/guild/CChat.h"
#include "game/guild/CGuild.h"
#include "game/guild/VChat.h"
#include "game/shell/VMain.h"
#include "game/team/CTeam.h"
#include "ui/Button.h"

// The chat panel beside the map.
namespace game {

void CUI::setupChat()
{
    auto& room = *cmain().cchat;
    auto& panel = main->map.ui().chat();
    const auto show = [&panel](const CChat::Messages& messages) { panel.updateMessages(messages); };
    panel.setup({
        .team = cmain().team,
        .hasClubhouseFn = [this] { return cmain().cguild->hasClubhouse(); },
        .sendFn = [this, &room, &panel, show](const std::string& text) -> Promise<> {
            return room.sendMessage(text).then(panel.life(), show, [this](const Failure& failure) {
                if (failure.code() == CGuild::OBSCENE)
                    showAlert(game.lang.t("error.obscenity")).silent();
                // Thrown again after the alert, so that the panel's own promise fails too and
                // doesn't report the text as sent.
                throw failure;
            });
        },
        .showMatchFn = [&room](const Ref<ChatMessage>& message) { room.showMatch(message); },
        .sendHealFn = [&room, &panel, show](const Ref<ChatMessage>& message) -> Promise<> {
            return room.sendHeals(message).then(panel.life(), show);
        },
    });
}

void CUI::showChat()
{
    auto& room = *cmain().cchat;
    auto& panel = main->map.ui().chat();
    if (!cmain().team || !cmain().team->guild)
        return panel.setup({}); // updates the hint, since the manager may have built a clubhouse
    const auto show = [&panel](const CChat::Messages& messages) { panel.updateMessages(messages); };
    panel.showLoadingDelayed();
    room.getMessages().then(panel.life(), show).after(panel.life(), [&panel] { panel.hideLoading(); });
    // The first poll comes only after one interval, so getMessages() above has to supply what
    // shows until then.
    room.startPollingWith(show);
}

// The room keeps its messages, so the panel can show them at once when it opens again.
void CUI::hideChat() { cmain().cchat->stopPolling(); }

}
