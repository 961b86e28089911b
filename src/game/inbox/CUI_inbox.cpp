/*
 * Runs the screens for news, for the inbox and for writing a message. The inbox and the letter
 * each have a Visit, which loads the data, fills the page and gives it its own methods as
 * callbacks. In the dialog for a letter, sending and leaving can overlap: _sending and _isSent
 * tell confirmDiscard() whether a text would be lost.
 */
#include "game/G.h"
#include "game/Theme.h"
#include "game/Visit.h"
#include "game/ZKMember.h"
#include "game/guild/CGuild.h"
#include "game/inbox/CMessage.h"
#include "game/inbox/VMessages.h"
#include "game/inbox/VNewMessage.h"

// The screens for news and messages.
namespace game {

Promise<> CUI::showNews()
{
    log<CUI>().info("showNews");
    const auto news = G::member().news.items();
    return showPopups({ news.begin(), news.end() }, true);
}

// The page with the inbox.
class MessagesVisit : public Visit<VMessages> {
public:
    using Visit::Visit;
    Promise<> open();

private:
    void select(const Ref<Message>& message) { _inbox.selectHandler(message); }
    void readAll();

    CMessage& _inbox = *cmain.cmessage;
};

Promise<> MessagesVisit::open()
{
    const auto messages = co_await enter(_inbox.getMessages());
    page.setup({
        .messages = messages,
        .selectFn = on(&MessagesVisit::select),
        .readAllFn = on(&MessagesVisit::readAll),
    });
    co_await arrived;
}

void MessagesVisit::readAll()
{
    // Comes before update(), which then shows the messages in their new state without another
    // request to the server.
    _inbox.markAllAsRead();
    page.update();
    page.scrollToTop();
}

Promise<> CUI::showMessages()
{
    log<CUI>().info("showMessages");
    addBackFn("showMessages", [this] { showMessages(); });
    return make<MessagesVisit>(cmain())->open();
}

// The dialog to write a message.
class LetterVisit : public Visit<VNewMessage> {
public:
    using Visit::Visit;
    Promise<> open(int replyTo);

private:
    Promise<> send(std::string text, VNewMessage::Teams recipients);
    Promise<> confirmDiscard();

    Promise<> _sending = resolvedWith(); // the last attempt, for which leaving the dialog waits
    // Stays false when sending fails, so that the text still counts as unsaved.
    bool _isSent = false;
};

Promise<> LetterVisit::open(int replyTo)
{
    page.setup({
        .guild = co_await loadDialog(cmain.cguild->loadGuild()), // the writer of a letter may have just joined
        .replyTo = replyTo,
        .sendFn = on(&LetterVisit::send),
    });
    page.confirmLeaveFn = on(&LetterVisit::confirmDiscard);
    G::theme().dialogAutoSize(page);
    co_await ui.showDialog(page, false);
}

// If the manager is leaving meanwhile, he goes on as soon as the letter is sent.
Promise<> LetterVisit::send(std::string text, VNewMessage::Teams recipients)
{
    // The promise is stored before it is awaited, so that confirmDiscard() can wait for the same
    // attempt. If sending fails, the exception leaves this method here: the letter isn't marked as
    // sent, and the dialog isn't told to close.
    co_await (_sending = page.withLoading(cmain.cmessage->sendMessage(text, recipients), 1s));
    _isSent = true;
    page.leaveBy([this] { return ui.hideDialog(page); });
}

Promise<> LetterVisit::confirmDiscard()
{
    // Waits for an attempt that is still running; before the first one, the promise is already
    // resolved. The outcome is read from _isSent, so after a failed attempt the manager is asked
    // about his text like after none.
    co_await _sending.silent();
    if (_isSent || page.isBlank())
        co_return;
    // Accepting means to go on writing, and rejecting means to discard the text.
    const bool keepsWriting = co_await ui.showChoice(cmain.lang.t("message.discard"),
        { .accept = cmain.lang.t("message.resume"), .reject = cmain.lang.t("lib.general.discard"), .asker = &life() });
    // Leaving is called off by the failure, whereas a normal return lets it go on.
    if (keepsWriting)
        throw Failure(Err::CANCELLED);
}

Promise<> CUI::showSendMessage(int teamId)
{
    log<CUI>().info("showSendMessage", teamId);
    return make<LetterVisit>(cmain())->open(teamId);
}

}
