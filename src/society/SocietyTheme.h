#pragma once

#include "framework/MiniGameTheme.h"
#include "society/Forward.h"

namespace society {

// How guilds, chats and letters look, too.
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

    // A view in a dialog that is as large as its name says, or as the view.
    Ref<VMiniGameDialog> createViewDialog(
        const char* className, std::string title, Ref<Container> view, bool fitToView = false);
    virtual Ref<VMiniGameInbox> createInbox();
    virtual Ref<VMiniGameInboxMessage> createInboxMessage(const MiniGameInboxMessage& m);
    virtual Ref<VMiniGameInboxWrite> createInboxWrite();
    virtual Ref<Button> createInboxRecipient(const MiniGameInboxRecipient& r);
    // What has been read steps back.
    virtual void formatInboxItemTitle(Text& title, const MiniGameInboxMessage& m) const;
    virtual void formatInboxItemFrom(Text& from, const MiniGameInboxMessage& m) const;
    virtual void formatInboxItemIcon(Image& icon, const MiniGameInboxMessage& m) const;

    virtual Ref<VMiniGameGuildEdit> createGuildEdit();
    virtual Ref<VMiniGameGuildMemberEdit> createGuildMemberEdit();
    virtual Ref<VMiniGameGuildRequestList> createGuildRequestList();
    virtual Ref<VMiniGameGuildRequest> createGuildRequestItem();

    virtual Ref<VMiniGameChat> createChat();
    // The same one for all rows of a look.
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
