#pragma once

#include "society/SocietyController.h"
#include "society/inbox/MiniGameInbox.h"

namespace society {

// The manager's inbox: it takes what the server adds to its replies, and loads, shows and sends letters.
class MiniGameMessages : public SocietyController {
public:
    using Message = MiniGameInboxMessage;
    using Recipient = MiniGameInboxRecipient;
    using Recipients = std::vector<Ref<Recipient>>;

    using SocietyController::SocietyController;

    // The oldest first.
    Promise<std::vector<Ref<Message>>> getMessages();
    // The manager sees it when the server can't deliver; it fails then.
    Promise<> sendMessage(std::vector<std::string> to, std::string title, std::string message);
    // Whom the manager may write to: his guild, and its members.
    Promise<Recipients> getEligibleRecipients();

    // How a member or a guild is addressed.
    Ref<Recipient> getRecipientFrom(const MiniGameGuildMember& member) const;
    Ref<Recipient> getRecipientFrom(const MiniGameGuild& guild) const;
    static void addRecipients(Message& m, const Recipients& rs);
    // Everybody who had the message gets the reply, too.
    void replyTo(const Message& m, Message& reply, const std::string& re, bool includeQuote) const;

    // With a message, opens that one.
    Promise<> showInbox(Ref<Message> m = nullptr);
    Promise<> showNewMessage(Recipients to = {});
    Promise<> showReplyMessage(Ref<Message> m);

protected:
    void construct() override;

    void onMessage(const Value& item);
    // Null for what is no letter.
    Ref<Message> handleMessage(const Value& json);
    virtual Ref<Message> createMessage(const Value& json) const;

private:
    MiniGameInbox& inbox() const;
    Promise<> showWrite(Ref<Message> message);
    Promise<> send(Ref<Message> message);
};

}
