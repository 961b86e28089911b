#include "game/CMain.h"
#include "game/CUI.h"
#include "game/Theme.h"
#include "game/guild/CGuild.h"
#include "game/inbox/CMessage.h"
#include "game/inbox/VMessages.h"
#include "game/inbox/VNewMessage.h"

// The mail of the player.
namespace game {

static const auto& log() { return Log::using_<CUI>(); }

Promise<> CUI::showMessages()
{
    log().info("showMessages");
    auto& inbox = *cmain().cmessage;
    const auto page = getDialog<VMessages>();
    addBackFn("showMessages", [this] { showMessages(); });
    const auto shown = addView(page);
    const auto messages = co_await page->withLoading(inbox.getMessages());
    page->setup({
        .messages = messages,
        .selectFn = [&inbox](const Ref<Message>& message) { inbox.selectHandler(message); },
        .readAllFn =
            [&inbox, &screen = *page] {
                inbox.markAllAsRead();
                screen.update();
            },
    });
    co_await shown;
}

Promise<> CUI::showSendMessage(int teamId)
{
    log().info("showSendMessage", teamId);
    const auto guild = co_await cmain().cguild->getMyGuild();
    const auto dialog = getDialog<VNewMessage>();
    dialog->setup({
        .guild = guild,
        .replyTo = teamId,
        .sendFn =
            [this, asking = dialog.get()](const std::string& text, const VNewMessage::Teams& recipients) {
                return withLoadingModal(cmain().cmessage->sendMessage(text, recipients)).then(life(), [=, this] {
                    hideDialog(asking);
                });
            },
    });
    theme().dialogAutoSize(*dialog);
    co_await showDialog(dialog, false);
}

}
