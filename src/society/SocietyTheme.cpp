/*
 * Builds the views of guilds, chats and letters from the theme's own buttons, texts and inputs.
 * construct() derives the text settings and the chat row factories, so it has to run before the
 * methods that use them. A typical create method makes a view, sets its spacing and hands it its
 * parts through add methods, with wording from game.lang. Rows are made later, when a list calls
 * back into the theme through its factory.
 */
#include "society/SocietyTheme.h"

#include "framework/view/VMiniGameDialog.h"
#include "runtime/display/Quad.h"
#include "society/SocietyGame.h"
#include "society/chat/VMiniGameChat.h"
#include "society/chat/VMiniGameChatItem.h"
#include "society/guild/VMiniGameGuildEdit.h"
#include "society/guild/VMiniGameGuildMemberEdit.h"
#include "society/guild/VMiniGameGuildRequestList.h"
#include "society/inbox/VMiniGameInbox.h"
#include "society/inbox/VMiniGameInboxItem.h"
#include "society/inbox/VMiniGameInboxMessage.h"
#include "society/inbox/VMiniGameInboxWrite.h"
#include "ui/Button.h"
#include "ui/SelectSettings.h"

#include <cmath>
namespace society {

constexpr int ROW_PADDING = 20, ROW_GAP = 4;
constexpr double INBOX_ROW_HEIGHT = 140;
constexpr double READ_ALPHA = 0.5;
constexpr Color DARK = 0x555555, GREY = 0x888888;

SocietyTheme::SocietyTheme(SocietyGame& root, std::string language)
    : MiniGameTheme(root, std::move(language))
    , game(root)
{
}

void SocietyTheme::construct()
{
    // The settings below are copies of textSettingsDefault, so whatever the base class does to it
    // has to happen first.
    MiniGameTheme::construct();
    // Returns a changed copy and leaves the default settings alone. Sizes are rounded to whole
    // numbers: with a default of 24, the factors 1, 0.8 and 0.7 give 24, 19 and 17.
    const auto letters = [this](double size) {
        auto settings = textSettingsDefault;
        settings.horizontalAlign = HorizontalAlign::Left;
        settings.size = std::round(size * settings.size);
        return settings;
    };
    inboxItemFromSettings = inboxMessageTitleSettings = inboxMessageTextSettings = letters(1);
    inboxItemTitleSettings = inboxMessageMembersSettings = letters(0.8);
    inboxMessageDetailsSettings = letters(0.7);
    // Comes after the shared assignment above, so only the body of a letter adapts its height to
    // its content. The sender and the title hold copies of their own.
    inboxMessageTextSettings.setAutoSizeV(true);

    // Both factories are kept as members, so that getChatItemFactory() can return references to
    // them. They call virtual methods: a derived theme changes the rows by overriding
    // createChatMessage() or createChatEvent(). The bare `this` requires that the theme outlives
    // every copy of a factory; a chat view, which stores copies, also holds a Ref to its theme.
    _chatMessages = [this] { return createChatMessage(); };
    _chatEvents = [this] { return createChatEvent(); };
}

Ref<VMiniGameDialog> SocietyTheme::createViewDialog(
    const char* className, std::string title, Ref<Container> view, bool fitToView)
{
    const auto dialog = createDialog<VMiniGameDialog>();
    dialog->classNames.emplace_back(className);
    dialog->title->setText(std::move(title));
    dialog->addView(std::move(view), fitToView);
    // The size is looked up by class name, so the name must have been added to the dialog before
    // this call.
    if (!fitToView)
        dialogAutoSize(*dialog);
    return dialog;
}

// Makes a button as wide as its text.
static Ref<Button> fitted(Ref<Button> button)
{
    // The label must have its automatic width before it is measured. A label 120 wide and a
    // paddingH() of 30 make the button 150 wide.
    button->label()->setAutoSizeH(true);
    button->setW(button->label()->width() + button->spacing.paddingH());
    return button;
}

Ref<VMiniGameInbox> SocietyTheme::createInbox()
{
    const auto inbox = make<VMiniGameInbox>(game);
    inbox->addBack(fitted(createButton(game.lang.t("lib.inbox.title"))));
    inbox->addWrite(fitted(createButton(game.lang.t("lib.inbox.new"))));
    // The list calls the factory whenever it needs a row, long after this method has returned, so
    // the lambda holds a counted reference to the theme.
    inbox->addList(make<ListOf<MiniGameInboxMessage>>(
        [kept = Ref(this)] { return kept->createInboxItem(); }, INBOX_ROW_HEIGHT, ROW_GAP));
    return inbox;
}

Ref<VMiniGameInboxItem> SocietyTheme::createInboxItem()
{
    const auto row = make<VMiniGameInboxItem>(*this);
    row->spacing.setPadding(ROW_PADDING);
    row->spacing.setGap(ROW_GAP);
    row->addBackground(createInboxItemBackground());
    row->addFrom(createText(inboxItemFromSettings));
    row->addTitle(createText(inboxItemTitleSettings));
    // Only a placeholder: formatInboxItemIcon() changes the alpha of the icon, not its texture.
    row->addIcon(textureEmpty);
    return row;
}

Ref<DisplayObject> SocietyTheme::createInboxItemBackground() const { return make<Quad>(100, 100, DARK); }
Ref<DisplayObject> SocietyTheme::createInboxMessageHeaderBackground() const { return make<Quad>(100, 100, GREY); }
Ref<DisplayObject> SocietyTheme::createInboxMessageBodyBackground() const { return make<Quad>(100, 100, DARK); }

// Sets the alpha for new letters, too, so that a row which is given another letter doesn't keep
// the faint look of the last one.
static void format(DisplayObject& part, const MiniGameInboxMessage& m) { part.setAlpha(m.isNew ? 1 : READ_ALPHA); }
void SocietyTheme::formatInboxItemTitle(Text& title, const MiniGameInboxMessage& m) const { format(title, m); }
void SocietyTheme::formatInboxItemFrom(Text& from, const MiniGameInboxMessage& m) const { format(from, m); }
void SocietyTheme::formatInboxItemIcon(Image& icon, const MiniGameInboxMessage& m) const { format(icon, m); }

// This theme builds the same view for all letters. The parameter lets a derived theme choose by
// letter.
Ref<VMiniGameInboxMessage> SocietyTheme::createInboxMessage(const MiniGameInboxMessage&)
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

Ref<VMiniGameInboxWrite> SocietyTheme::createInboxWrite()
{
    constexpr double TEXT_HEIGHT = 500;
    const auto view = make<VMiniGameInboxWrite>(game);
    // Takes the height from the button settings, so the lines follow when a theme changes its
    // buttons. The cast drops a fraction: 62.5 becomes 62.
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

// The button grows with the name; nothing here limits its width.
Ref<Button> SocietyTheme::createInboxRecipient(const MiniGameInboxRecipient& r) { return fitted(createButton(r.name)); }

Ref<VMiniGameGuildEdit> SocietyTheme::createGuildEdit() { return make<VMiniGameGuildEdit>(game); }
Ref<VMiniGameGuildMemberEdit> SocietyTheme::createGuildMemberEdit() { return make<VMiniGameGuildMemberEdit>(game); }
Ref<VMiniGameGuildRequestList> SocietyTheme::createGuildRequestList() { return make<VMiniGameGuildRequestList>(game); }

Ref<VMiniGameGuildRequest> SocietyTheme::createGuildRequestItem()
{
    const auto row = make<VMiniGameGuildRequest>();
    row->spacing.setPadding(ROW_PADDING);
    row->spacing.setGap(ROW_GAP);
    // Background and label are those of the inbox rows, so a theme that changes them there also
    // changes the guild requests.
    row->addBackground(createInboxItemBackground());
    row->addLabel(createText(inboxItemFromSettings));
    row->addPoints(createIconLabel(nullptr, {}, facebookRankingScoreIconLabelSettings));
    row->addAccept(createButtonMain(game.lang.t("lib.guilds.accept")));
    row->addReject(createButtonCancel(game.lang.t("lib.guilds.reject")));
    return row;
}

// Adds no list, because VMiniGameChat creates that itself. The input and the button must both be
// added here, as the view's layout uses them without a check.
Ref<VMiniGameChat> SocietyTheme::createChat()
{
    const auto chat = make<VMiniGameChat>(game);
    chat->spacing.setGap(10);
    chat->addInput(createTextInput());
    chat->addSubmit(createButtonMain(game.lang.t("lib.general.ok")));
    return chat;
}

// Chooses by class and not by type(), so guild events share the row of the other events.
// VMiniGameChat keeps one pool of rows for each distinct factory; an override should therefore
// return a stored factory for each look and not build one per call.
const InfiniteContainer::RowFactory& SocietyTheme::getChatItemFactory(const MiniGameChatItem& m) const
{
    return dynamic_cast<const MiniGameChatMessage*>(&m) ? _chatMessages : _chatEvents;
}

Ref<VMiniGameChatItem> SocietyTheme::createChatMessage()
{
    const auto row = make<VMiniGameChatItem>(game);
    auto letters = textSettingsDefault;
    letters.horizontalAlign = HorizontalAlign::Left;
    row->addBackground(make<Quad>(100, 100, WHITE));
    row->addTitle(createText(letters));
    // Switched on after the title has been made, so only the message itself grows in height with
    // its text.
    letters.setAutoSizeV(true);
    row->addText(createText(letters));
    return row;
}

Ref<VMiniGameChatItem> SocietyTheme::createChatEvent()
{
    const auto row = make<VMiniGameChatItem>(game);
    // An event has neither background nor title, so its rows can't stand in for those of messages
    // and need their own factory.
    row->addText(createText());
    return row;
}

}
