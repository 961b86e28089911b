/*
 * Keeps the manager's inbox in step with the server and opens the dialogs to read and write
 * letters. Letters come in through polling or getMessages(), and both ways end in handleMessage(),
 * which keeps one object per id in the shared inbox. New letters and replies start as a fresh
 * message with recipients, go through showWrite() to the write dialog, and leave through send()
 * and sendMessage(). A failure travels back along the same path, so that the dialog closes after a
 * success but not after an error.
 */
#include "society/inbox/MiniGameMessages.h"

#include "core/StringUtils.h"
#include "framework/MiniGameErrors.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGamePolling.h"
#include "framework/MiniGameServer.h"
#include "framework/MiniGameUI.h"
#include "framework/view/VMiniGameDialog.h"
#include "runtime/Sort.h"
#include "society/SocietyGame.h"
#include "society/SocietyMember.h"
#include "society/guild/MiniGameGuilds.h"
#include "society/inbox/VMiniGameInbox.h"
#include "society/inbox/VMiniGameInboxWrite.h"

#include <algorithm>

namespace society {

// Serves both as the polling type to listen for and as the "type" that a letter itself must have
// to be accepted by createMessage().
constexpr auto TYPE = "message";

void MiniGameMessages::construct()
{
    game.polling->registerByType(TYPE).listen(life(), [this](const Value& item) { onMessage(item); });
}

MiniGameInbox& MiniGameMessages::inbox() const { return *game.me()->inbox; }

void MiniGameMessages::onMessage(const Value& item)
{
    const auto message = handleMessage(item["data"]);
    // By now the letter is in the inbox. One that is already read or marked as offline is stored
    // without being counted or announced.
    if (!message || !message->isNew || item["isOffline"])
        return;
    ++inbox().unread;
    inbox().signalReceived.dispatch(message);
}

Ref<MiniGameInboxMessage> MiniGameMessages::handleMessage(const Value& json)
{
    // A known letter is updated in place rather than replaced, so that views which hold it keep
    // the right object and the inbox gets no duplicate.
    auto message = inbox().getMessage(json["id"].toText());
    if (!message) {
        message = createMessage(json);
        if (!message)
            return nullptr;
        // Appends in order of arrival; getMessages() restores the order by date.
        inbox().messages.push_back(message);
    }
    return JSONUtils::fromJSON(message, json);
}

Ref<MiniGameInboxMessage> MiniGameMessages::createMessage(const Value& json) const
{
    // An override can accept further types; null makes handleMessage() drop the item before the
    // inbox is touched.
    return json["type"].text() == TYPE ? make<Message>() : nullptr;
}

Promise<std::vector<Ref<MiniGameInboxMessage>>> MiniGameMessages::getMessages()
{
    const Value reply = co_await game.server->get("/messages");
    // Merges into the inbox instead of clearing it, so letters that the reply lacks remain.
    // Neither the unread count nor a signal is touched here.
    for (const Value& json : reply["messages"].items())
        handleMessage(json);
    auto& messages = inbox().messages;
    // A stable sort leaves letters with the same date in their present order.
    sortStable(messages, [](const auto& one, const auto& other) { return one->date < other->date; });
    co_return messages;
}

Promise<> MiniGameMessages::sendMessage(std::vector<std::string> recipientIds, std::string title, std::string message)
{
    // The ids travel as one string: "7" and "12" become "7,12".
    const Value reply = co_await game.server->put("/messages",
        { { "memberIds", StringUtils::join(recipientIds, ",") }, { "title", title }, { "message", message } });
    // Just an explicit false counts as a refusal; a reply without "ok" is a success.
    if (reply["ok"] != Value(false))
        co_return;
    co_await game.ui->showAlert(game.lang.t("lib.inbox.undelivered"));
    throw Failure(Failure::Kind::Refused);
}

Promise<MiniGameMessages::Recipients> MiniGameMessages::getEligibleRecipients()
{
    const auto guild = game.me()->guild;
    if (!guild)
        co_return Recipients();
    // With at most one member on hand, the list may not have been loaded yet, and the loop below
    // would miss the others. `guild` is a reference of our own, which stays valid during the wait
    // even if the manager's guild changes.
    if (guild->members.size() <= 1 && game.guilds)
        co_await game.guilds->load(guild->guildId, guild);
    Recipients eligible { getRecipientFrom(*guild) };
    for (const auto& member : guild->members)
        eligible.push_back(getRecipientFrom(*member));
    co_return eligible;
}

Ref<MiniGameInboxRecipient> MiniGameMessages::getRecipientFrom(const MiniGameGuildMember& member) const
{
    return make<Recipient>(member.memberId, member.pseudo.empty() ? "Member #" + member.memberId : member.pseudo);
}

Ref<MiniGameInboxRecipient> MiniGameMessages::getRecipientFrom(const MiniGameGuild& guild) const
{
    // The manager's own guild gets the id OWN_GUILD instead of its real one, so compare recipients
    // by the id made here and not by guildId.
    const auto& mine = game.me()->guild;
    const bool isMine = mine && mine->guildId == guild.guildId;
    // A guild without a name is shown by its id: "42" becomes "#42", followed by the translated
    // word for guild in brackets.
    return make<Recipient>(isMine ? Recipient::OWN_GUILD : guild.guildId,
        (guild.name.empty() ? "#" + guild.guildId : guild.name) + " (" + game.lang.t("lib.general.guild") + ")");
}

void MiniGameMessages::addRecipients(Message& m, const Recipients& rs)
{
    // The check runs against the growing list, so duplicates within `rs` are dropped too. Null
    // entries are skipped, which lets replyTo() pass the sender of a server letter. `rs` must not
    // be the list `m.to` itself, as that grows during the loop.
    std::ranges::copy_if(rs, std::back_inserter(m.to),
        [&m](const auto& recipient) { return recipient && !m.hasRecipient(recipient->id); });
}

// Returns the title of a reply: "Re: Hello", then "Re: (2) Hello", then "Re: (3) Hello".
static std::string replyTitle(std::string title, const std::string& re)
{
    // Steps over one blank at most, and stays within the title.
    const auto skipBlank = [&](std::size_t at) { return at + (at < title.size() && title[at] == ' '); };
    // Looks for a prefix that already has a counter. In "Re: (2) Hello", `open` is 4 and `close`
    // is 6, so the result is "Re: (3) Hello". Text before the prefix is kept: "Fwd: Re: (2) Hello"
    // becomes "Fwd: Re: (3) Hello". Brackets that are empty or hold more than digits don't count,
    // and the search goes on behind them.
    for (auto start = title.find(re); start != title.npos; start = title.find(re, start + 1)) {
        const auto open = skipBlank(start + re.size());
        const auto close = title.find_first_not_of("0123456789", open + 1);
        if (open >= title.size() || title[open] != '(' || close == title.npos || title[close] != ')'
            || close == open + 1)
            continue;
        const int number = parseInt(std::string_view(title).substr(open + 1));
        return title.substr(0, start) + re + "(" + std::to_string(number + 1) + ") "
            + title.substr(skipBlank(close + 1));
    }
    // No counter was found. A title that doesn't begin with the prefix gets it once, even if the
    // prefix occurs further on.
    if (!title.starts_with(re))
        return re + title;
    // Repeated prefixes collapse into one counter that starts at 2: "Re: Re: Hello" becomes "Re:
    // (2) Hello". The search resumes at `at`, because the next prefix may have moved there.
    for (auto at = title.find(re); at != title.npos; at = title.find(re, at))
        title.erase(at, re.size());
    return re + "(2) " + title;
}

static std::string quote(const MiniGameInboxMessage& message)
{
    constexpr auto LENGTH = MiniGameInboxMessage::REPLY_LINE_LENGTH;
    std::string quoted = "\n\n\n" + (message.from ? message.from->name : "") + "\n";
    const std::string text = message.text();
    // Both line-break characters end a line. The empty line between "\r" and "\n" adds nothing to
    // the quote, and neither do blank lines of the letter.
    for (std::size_t start = 0, end = 0; start < text.size(); start = end + 1) {
        end = std::min(text.find_first_of("\r\n", start), text.size());
        const auto line = std::string_view(text).substr(start, end - start);
        // Cuts long lines into pieces: a length of 45 gives three quoted lines of 20, 20 and 5.
        for (std::size_t at = 0; at < length16(line); at += LENGTH)
            quoted.append(">").append(slice16(line, at, at + LENGTH)).append("\n");
    }
    return quoted;
}

void MiniGameMessages::replyTo(const Message& m, Message& reply, const std::string& re, bool includeQuote) const
{
    // The sender goes first. If he is also among the recipients, the second call skips him.
    addRecipients(reply, { m.from });
    addRecipients(reply, m.to);
    reply.setTitle(replyTitle(m.title(), re));
    if (includeQuote)
        reply.setText(quote(m));
}

Promise<> MiniGameMessages::showInbox(Ref<Message> m)
{
    // Loads before the view is set up, so that its list starts out complete and sorted.
    co_await getMessages();
    // Resets the counter alone; a letter stays new until it is opened. Letters that arrive from
    // now on are counted again.
    inbox().unread = 0;
    inbox().signalChanged.dispatch();
    const auto view = game.theme().createInbox();
    view->setup({
        .member = game.me(),
        .writeFn = [this] { return showNewMessage(); },
        .replyFn = [this](const Ref<Message>& message) { return showReplyMessage(message); },
    });
    co_await game.ui->showDialog(game.theme().createViewDialog("inbox", game.lang.t("lib.inbox.title"), view), true);
    if (m)
        co_await view->showMessage(m);
}

Promise<> MiniGameMessages::showNewMessage(Recipients to)
{
    const auto message = make<Message>();
    addRecipients(*message, to);
    return showWrite(message);
}

Promise<> MiniGameMessages::showReplyMessage(Ref<Message> m)
{
    const auto reply = make<Message>();
    replyTo(*m, *reply, game.lang.t("lib.inbox.re"), false);
    return showWrite(reply);
}

Promise<> MiniGameMessages::showWrite(Ref<Message> message)
{
    // Waits for the recipients first, so the dialog appears with its suggestions ready.
    const auto eligible = co_await getEligibleRecipients();
    const auto view = game.theme().createInboxWrite();
    const auto title = message->title();
    const auto dialog
        = game.theme().createViewDialog("inbox.write", title.empty() ? game.lang.t("lib.inbox.new") : title, view);
    view->setup({
        .eligible = eligible,
        .message = message,
        .sendFn =
            [this, shown = dialog.get()](const Ref<Message>& written) {
                // The callback is tied to the dialog's life, because it uses a plain pointer to
                // the dialog.
                return send(written).then(shown->life(), [=, this] { game.ui->hideDialog(shown, true); });
            },
    });
    co_await game.ui->showDialog(dialog, true);
    if (!view->disposed()) // it may have been closed while it appeared
        view->focus();
}

// Sends the letter. Rejects on failure, so that the dialog stays open.
Promise<> MiniGameMessages::send(Ref<Message> message)
{
    try {
        co_await sendMessage(message->toIds(), message->title(), message->text());
    } catch (const Failure& failure) {
        // sendMessage() has already told the manager about a refusal.
        if (failure.kind() != Failure::Kind::Refused)
            game.errors->handleWarning(failure, "Could not send message.", "Message");
        throw;
    }
}

}
