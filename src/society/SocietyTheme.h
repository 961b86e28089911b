#pragma once

#include "framework/MiniGameTheme.h"
#include "society/Forward.h"

namespace society {

// A theme that also creates the views of guilds, chats and letters.
class SocietyTheme : public MiniGameTheme {
public:
    SocietyTheme(SocietyGame& root, std::string language);

    SocietyGame& game;

    TextSettings inboxItemFromSettings;
    TextSettings inboxItemTitleSettings;
    TextSettings inboxMessageMembersSettings;
    TextSettings inboxMessageTitleSettings;
    TextSettings inboxMessageDetailsSettings;
    TextSettings inboxMessageTextSettings;

    // Creates a dialog around a view. With fitToView, the dialog is as large as the view needs. Otherwise it has
    // the size that dialogSizes gives for `className`, or fills the screen.
    Ref<VMiniGameDialog> createViewDialog(
        const char* className, std::string title, Ref<Container> view, bool fitToView = false);
    virtual Ref<VMiniGameInbox> createInbox();
    virtual Ref<VMiniGameInboxMessage> createInboxMessage(const MiniGameInboxMessage& m);
    virtual Ref<VMiniGameInboxWrite> createInboxWrite();
    // A recipient of a letter that is being written. A click removes him.
    virtual Ref<Button> createInboxRecipient(const MiniGameInboxRecipient& r);
    // Adapt a row of the inbox to its letter: letters that have been read are fainter.
    virtual void formatInboxItemTitle(Text& title, const MiniGameInboxMessage& m) const;
    virtual void formatInboxItemFrom(Text& from, const MiniGameInboxMessage& m) const;
    virtual void formatInboxItemIcon(Image& icon, const MiniGameInboxMessage& m) const;

    virtual Ref<VMiniGameGuildEdit> createGuildEdit();
    virtual Ref<VMiniGameGuildMemberEdit> createGuildMemberEdit();
    virtual Ref<VMiniGameGuildRequestList> createGuildRequestList();
    virtual Ref<VMiniGameGuildRequest> createGuildRequestItem();

    virtual Ref<VMiniGameChat> createChat();
    // Returns the same factory for all items that look alike.
    virtual const InfiniteContainer::RowFactory& getChatItemFactory(const MiniGameChatItem& m) const;

protected:
    void construct() override;

    virtual Ref<VMiniGameInboxItem> createInboxItem();
    virtual Ref<DisplayObject> createInboxItemBackground() const;
    virtual Ref<DisplayObject> createInboxMessageHeaderBackground() const;
    virtual Ref<DisplayObject> createInboxMessageBodyBackground() const;
    virtual Ref<VMiniGameChatItem> createChatMessage();
    virtual Ref<VMiniGameChatItem> createChatEvent();

private:
    InfiniteContainer::RowFactory _chatMessages;
    InfiniteContainer::RowFactory _chatEvents;
};

}
