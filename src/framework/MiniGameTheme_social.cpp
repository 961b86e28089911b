#include "framework/MiniGame.h"
#include "framework/MiniGameTheme.h"
#include "framework/chat/VMiniGameChat.h"
#include "framework/chat/VMiniGameChatItem.h"
#include "framework/facebook/VMiniGameFacebookFriendItemRenderer.h"
#include "framework/facebook/VMiniGameFacebookFriendsDialog.h"
#include "framework/facebook/VMiniGameFacebookRankingItemRenderer.h"
#include "framework/facebook/VMiniGameFacebookRequestItemRenderer.h"
#include "framework/facebook/VMiniGameFacebookRequestsDialog.h"
#include "framework/facebook/VMiniGameFacebookShareDialog.h"
#include "framework/guild/VMiniGameGuildEdit.h"
#include "framework/guild/VMiniGameGuildMemberEdit.h"
#include "framework/guild/VMiniGameGuildRequestList.h"
#include "framework/inbox/VMiniGameInbox.h"
#include "framework/inbox/VMiniGameInboxItem.h"
#include "framework/inbox/VMiniGameInboxMessage.h"
#include "framework/inbox/VMiniGameInboxWrite.h"
#include "runtime/display/Quad.h"
#include "ui/ButtonSettings.h"

// Friends, letters, guilds and chats.
namespace framework {

constexpr unsigned PICTURE_SIZE = 50;
constexpr int ROW_PADDING = 20, ROW_GAP = 4;
constexpr double INBOX_ROW_HEIGHT = 140;
constexpr double READ_ALPHA = 0.5;
constexpr Color DARK = 0x555555, GREY = 0x888888, WHITE = 0xffffff;

void MiniGameTheme::constructSocial()
{
    facebookFriendItemTextSettings = facebookRequestItemTextSettings = facebookRankingUsernameTextSettings
        = textSettingsDefault;
    facebookRankingScoreIconLabelSettings = iconLabelSettings;

    const auto letters = [this](double size) {
        auto settings = textSettingsDefault;
        settings.horizontalAlign = HorizontalAlign::Left;
        settings.size = std::round(size * settings.size);
        return settings;
    };
    inboxItemFromSettings = inboxMessageTitleSettings = inboxMessageTextSettings = letters(1);
    inboxItemTitleSettings = inboxMessageMembersSettings = letters(0.8);
    inboxMessageDetailsSettings = letters(0.7);
    inboxMessageTextSettings.setAutoSizeV(true);

    _chatMessages = [this] { return createChatMessage(); };
    _chatEvents = [this] { return createChatEvent(); };
}

Ref<VMiniGameFacebookFriendsDialog> MiniGameTheme::createFacebookFriendsDialog()
{
    const auto dialog = createDialog<VMiniGameFacebookFriendsDialog>();
    dialog->title->setText(game.lang.t("lib.fb.friends.select"));
    const auto search = createTextInput(unsigned(dialog->innerW()));
    search->setPlaceHolder(game.lang.t("lib.general.search"));
    dialog->addSearch(search);
    dialog->addSubmit(createButtonMain(game.lang.t("lib.fb.friends.send")));
    dialog->addToggle(createButtonToggle(game.lang.t("lib.general.selectAll")));
    dialog->addList(make<InfiniteTiledList>([kept = Ref(this)] { return kept->createFacebookFriendItemRenderer(); },
        facebookFriendItemW, facebookFriendItemH, facebookFriendItemSpacing, int(facebookFriendItemColumns)));
    dialogAutoSize(*dialog);
    return dialog;
}

Ref<VMiniGameFacebookFriendItemRenderer> MiniGameTheme::createFacebookFriendItemRenderer()
{
    const auto tile = make<VMiniGameFacebookFriendItemRenderer>();
    ButtonSettings look;
    look.spacing = listItemButtonSettings->spacing;
    look.background = listItemButtonSettings->background;
    tile->applySettings(look);
    tile->addPicture(createFacebookPicture());
    tile->addUsername(createText(facebookFriendItemTextSettings));
    tile->addCheck(createButtonCheck());
    tile->resize(facebookFriendItemW, facebookFriendItemH);
    return tile;
}

Ref<VMiniGameFacebookRequestsDialog> MiniGameTheme::createFacebookRequestsDialog()
{
    const auto dialog = createDialog<VMiniGameFacebookRequestsDialog>();
    dialog->title->setText(game.lang.t("lib.fb.requests.title"));
    dialog->addSubmit(createButtonMain(game.lang.t("lib.fb.requests.accept")));
    dialog->addToggle(createButtonToggle(game.lang.t("lib.general.selectAll")));
    dialog->addList(make<InfiniteList>([kept = Ref(this)] { return kept->createFacebookRequestItemRenderer(); },
        facebookRequestItemH, facebookRequestItemSpacing));
    dialogAutoSize(*dialog);
    return dialog;
}

Ref<VMiniGameFacebookRequestItemRenderer> MiniGameTheme::createFacebookRequestItemRenderer()
{
    const auto row = make<VMiniGameFacebookRequestItemRenderer>(game);
    row->addCheck(createButtonCheck());
    row->addPicture(createFacebookPicture());
    row->addUsername(createText(facebookRequestItemTextSettings));
    row->messageFormatter
        = [kept = Ref(this)](const FacebookRequest& value) { return kept->getFacebookRequestMessage(value); };
    row->addImage(getFacebookRequestTexture({}));
    row->applySettings(listItemButtonSettings);
    row->setH(facebookRequestItemH);
    return row;
}

Ref<VMiniGameFacebookPicture> MiniGameTheme::createFacebookPicture()
{
    return make<VMiniGameFacebookPicture>(game, PICTURE_SIZE, facebookDefaultPictureTexture);
}

std::string MiniGameTheme::getFacebookRequestMessage(const FacebookRequest& value) const
{
    return game.lang.t("fb.requests." + value.data, { { "name", value.fromName } });
}

Ref<Texture> MiniGameTheme::getFacebookRequestTexture(const std::string&) const
{
    return facebookDefaultPictureTexture;
}

Ref<VMiniGameFacebookRankingItemRenderer> MiniGameTheme::createFacebookRankingItemRenderer()
{
    const auto tile = make<VMiniGameFacebookRankingItemRenderer>();
    tile->spacing.setPadding(int(gap) / 2);
    tile->spacing.setGap(int(gap) / 4);
    tile->addUsername(createText(facebookRankingUsernameTextSettings));
    tile->addPicture(createFacebookPicture());
    tile->addScore(createIconLabel(nullptr, {}, facebookRankingScoreIconLabelSettings));
    tile->inviteText = game.lang.t("lib.fb.invite");
    return tile;
}

Ref<VMiniGameFacebookShareDialog> MiniGameTheme::createFacebookShareDialog()
{
    const auto dialog = createDialog<VMiniGameFacebookShareDialog>();
    addShareMessage(*dialog);
    dialog->addShare(createButtonMain(game.lang.t("lib.fb.share")));
    dialog->addTweet(createButtonMain(game.lang.t("lib.fb.tweet")));
    dialogAutoSize(*dialog);
    return dialog;
}

void MiniGameTheme::addShareMessage(VMiniGameFacebookShareDialog& dialog)
{
    auto letters = dialogSettings.textSettings;
    letters.width = 400;
    letters.height = 100;
    dialog.addMessage(createText(letters));
}

Ref<VMiniGameDialog> MiniGameTheme::createViewDialog(
    const char* className, std::string title, Ref<Container> view, bool fitToView)
{
    const auto dialog = createDialog<VMiniGameDialog>();
    dialog->classNames.emplace_back(className);
    dialog->title->setText(std::move(title));
    dialog->addView(std::move(view), fitToView);
    if (!fitToView)
        dialogAutoSize(*dialog);
    return dialog;
}

// As wide as its text.
static Ref<Button> fitted(Ref<Button> button)
{
    button->label()->setAutoSizeH(true);
    button->setW(button->label()->width() + button->spacing.paddingH());
    return button;
}

Ref<VMiniGameInbox> MiniGameTheme::createInbox()
{
    const auto inbox = make<VMiniGameInbox>(game);
    inbox->addBack(fitted(createButton(game.lang.t("lib.inbox.title"))));
    inbox->addWrite(fitted(createButton(game.lang.t("lib.inbox.new"))));
    inbox->addList(make<ListOf<MiniGameInboxMessage>>(
        [kept = Ref(this)] { return kept->createInboxItem(); }, INBOX_ROW_HEIGHT, ROW_GAP));
    return inbox;
}

Ref<VMiniGameInboxItem> MiniGameTheme::createInboxItem()
{
    const auto row = make<VMiniGameInboxItem>(*this);
    row->spacing.setPadding(ROW_PADDING);
    row->spacing.setGap(ROW_GAP);
    row->addBackground(createInboxItemBackground());
    row->addFrom(createText(inboxItemFromSettings));
    row->addTitle(createText(inboxItemTitleSettings));
    row->addIcon(textureEmpty);
    return row;
}

Ref<DisplayObject> MiniGameTheme::createInboxItemBackground() const { return make<Quad>(100, 100, DARK); }
Ref<DisplayObject> MiniGameTheme::createInboxMessageHeaderBackground() const { return make<Quad>(100, 100, GREY); }
Ref<DisplayObject> MiniGameTheme::createInboxMessageBodyBackground() const { return make<Quad>(100, 100, DARK); }

static void format(DisplayObject& part, const MiniGameInboxMessage& m) { part.setAlpha(m.isNew ? 1 : READ_ALPHA); }
void MiniGameTheme::formatInboxItemTitle(Text& title, const MiniGameInboxMessage& m) const { format(title, m); }
void MiniGameTheme::formatInboxItemFrom(Text& from, const MiniGameInboxMessage& m) const { format(from, m); }
void MiniGameTheme::formatInboxItemIcon(Image& icon, const MiniGameInboxMessage& m) const { format(icon, m); }

Ref<VMiniGameInboxMessage> MiniGameTheme::createInboxMessage(const MiniGameInboxMessage&)
{
    const auto view = make<VMiniGameInboxMessage>(game);
    view->spacingHeader.setPadding(ROW_PADDING);
    view->spacingHeader.setGap(10);
    view->spacingBody.setPadding(ROW_PADDING);
    view->spacingFooter.marginT = 20;
    view->addHeaderBackground(createInboxMessageHeaderBackground());
    view->addBodyBackground(createInboxMessageBodyBackground());
    view->addFrom(createText(inboxMessageMembersSettings));
    view->addTo(createText(inboxMessageMembersSettings));
    const auto details = createText(inboxMessageDetailsSettings);
    details->setAutoSizeH(true);
    view->addDetails(details);
    view->addTitle(createText(inboxMessageTitleSettings));
    view->addText(createText(inboxMessageTextSettings));
    view->addReply(createButton(game.lang.t("lib.inbox.reply")));
    return view;
}

Ref<VMiniGameInboxWrite> MiniGameTheme::createInboxWrite()
{
    constexpr double TEXT_HEIGHT = 500;
    const auto view = make<VMiniGameInboxWrite>(game);
    const auto createLine = [this](const char* placeHolder) {
        const auto line = createTextInput(0, unsigned(buttonSettings->h));
        line->setPlaceHolder(game.lang.t(placeHolder));
        return line;
    };
    view->addRecipientInput(createLine("lib.inbox.write.addRecipient"));
    view->addTitleInput(createLine("lib.inbox.write.subject"));
    view->addAutoComplete(createAutoComplete(InputAutoComplete::labelBy(&MiniGameInboxRecipient::name)));
    const auto text = createTextArea();
    text->setH(TEXT_HEIGHT);
    text->setPlaceHolder(game.lang.t("lib.inbox.write.message"));
    view->addMessageTextarea(text);
    view->addSend(createButton(game.lang.t("lib.inbox.write.send")));
    return view;
}

Ref<Button> MiniGameTheme::createInboxRecipient(const MiniGameInboxRecipient& r)
{
    return fitted(createButton(r.name));
}

Ref<VMiniGameGuildEdit> MiniGameTheme::createGuildEdit() { return make<VMiniGameGuildEdit>(game); }
Ref<VMiniGameGuildMemberEdit> MiniGameTheme::createGuildMemberEdit() { return make<VMiniGameGuildMemberEdit>(game); }
Ref<VMiniGameGuildRequestList> MiniGameTheme::createGuildRequestList() { return make<VMiniGameGuildRequestList>(game); }

Ref<VMiniGameGuildRequest> MiniGameTheme::createGuildRequestItem()
{
    const auto row = make<VMiniGameGuildRequest>();
    row->spacing.setPadding(ROW_PADDING);
    row->spacing.setGap(ROW_GAP);
    row->addBackground(createInboxItemBackground());
    row->addLabel(createText(inboxItemFromSettings));
    row->addPoints(createIconLabel(nullptr, {}, facebookRankingScoreIconLabelSettings));
    row->addAccept(createButtonMain(game.lang.t("lib.guilds.accept")));
    row->addReject(createButtonCancel(game.lang.t("lib.guilds.reject")));
    return row;
}

Ref<VMiniGameChat> MiniGameTheme::createChat()
{
    const auto chat = make<VMiniGameChat>(game);
    chat->spacing.setGap(10);
    chat->addInput(createTextInput());
    chat->addSubmit(createButtonMain(game.lang.t("lib.general.ok")));
    return chat;
}

const InfiniteContainer::RowFactory& MiniGameTheme::getChatItemFactory(const MiniGameChatItem& m) const
{
    return dynamic_cast<const MiniGameChatMessage*>(&m) ? _chatMessages : _chatEvents;
}

Ref<VMiniGameChatItem> MiniGameTheme::createChatMessage()
{
    const auto row = make<VMiniGameChatItem>(game);
    auto letters = textSettingsDefault;
    letters.horizontalAlign = HorizontalAlign::Left;
    row->addBackground(make<Quad>(100, 100, WHITE));
    row->addTitle(createText(letters));
    letters.setAutoSizeV(true);
    row->addText(createText(letters));
    return row;
}

Ref<VMiniGameChatItem> MiniGameTheme::createChatEvent()
{
    const auto row = make<VMiniGameChatItem>(game);
    row->addText(createText());
    return row;
}

}
