#pragma once

#include "society/SocietyController.h"
#include "society/inbox/MiniGameInbox.h"

namespace society {

// The manager's inbox. Receives the letters that the server adds to its replies; loads, shows and sends letters.
class MiniGameMessages : public SocietyController {
public:
    using Message = MiniGameInboxMessage;
    using Recipient = MiniGameInboxRecipient;
    using Recipients = std::vector<Ref<Recipient>>;

    using SocietyController::SocietyController;

    // Loads all letters, sorted from the oldest to the newest.
    Promise<std::vector<Ref<Message>>> getMessages();
    // When the server refuses the letter, this tells the manager and rejects with Refused. Callers report other
    // failures.
    Promise<> sendMessage(std::vector<std::string> recipientIds, std::string title, std::string message);
    // Returns whom the manager may write to: his guild and its members, also himself. Empty if he has no guild.
    Promise<Recipients> getEligibleRecipients();

    // Return a member or a guild as the recipient of a letter.
    Ref<Recipient> getRecipientFrom(const MiniGameGuildMember& member) const;
    Ref<Recipient> getRecipientFrom(const MiniGameGuild& guild) const;
    static void addRecipients(Message& m, const Recipients& rs);
    // Fills in a reply to the sender and all recipients of the letter `m`. `re`, such as "Re: ", is put before the
    // title.
    void replyTo(const Message& m, Message& reply, const std::string& re, bool includeQuote) const;

    // These complete when the dialog has appeared, not when it is closed. showInbox() also opens the given letter.
    Promise<> showInbox(Ref<Message> m = nullptr);
    Promise<> showNewMessage(Recipients to = {});
    Promise<> showReplyMessage(Ref<Message> m);

protected:
    void construct() override;

    void onMessage(const Value& item);
    // Adds a letter to the inbox, or updates the one with the same id. Returns null for anything but a letter.
    Ref<Message> handleMessage(const Value& json);
    // Returns a new letter without its contents, which handleMessage() reads; null for anything but a letter.
    virtual Ref<Message> createMessage(const Value& json) const;

private:
    MiniGameInbox& inbox() const;
    Promise<> showWrite(Ref<Message> message);
    Promise<> send(Ref<Message> message);
};

}
