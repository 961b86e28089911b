/*
 * Builds the dialogs for choosing friends, answering requests and sharing, along with the rows and
 * tiles that their lists show. The dialogs give their lists a function that calls back into the
 * theme, which creates an item whenever a list needs one. Items get their parts and looks here,
 * while the data of a friend or request comes later. constructSocial() must run before the items
 * are created, since it fills the text settings that they use.
 */
#include "framework/MiniGame.h"
#include "framework/MiniGameTheme.h"
#include "framework/facebook/VMiniGameFacebookFriendItemRenderer.h"
#include "framework/facebook/VMiniGameFacebookFriendsDialog.h"
#include "framework/facebook/VMiniGameFacebookRankingItemRenderer.h"
#include "framework/facebook/VMiniGameFacebookRequestItemRenderer.h"
#include "framework/facebook/VMiniGameFacebookRequestsDialog.h"
#include "framework/facebook/VMiniGameFacebookShareDialog.h"
#include "ui/ButtonSettings.h"

// The views of friends and of their requests.
namespace framework {

constexpr unsigned PICTURE_SIZE = 50;

void MiniGameTheme::constructSocial()
{
    // Each of the three gets its own copy, so a game can change the text of one kind of item
    // without touching the others.
    facebookFriendItemTextSettings = facebookRequestItemTextSettings = facebookRankingUsernameTextSettings
        = textSettingsDefault;
    facebookRankingScoreIconLabelSettings = iconLabelSettings;
}

Ref<VMiniGameFacebookFriendsDialog> MiniGameTheme::createFacebookFriendsDialog()
{
    const auto dialog = createDialog<VMiniGameFacebookFriendsDialog>();
    dialog->title->setText(game.lang.t("lib.fb.friends.select"));
    // The search field takes the dialog's inner width at this moment, before dialogAutoSize() runs
    // at the end.
    const auto search = createTextInput(unsigned(dialog->innerW()));
    search->setPlaceHolder(game.lang.t("lib.general.search"));
    dialog->addSearch(search);
    dialog->addSubmit(createButtonMain(game.lang.t("lib.fb.friends.send")));
    dialog->addToggle(createButtonToggle(game.lang.t("lib.general.selectAll")));
    // The size given to the list is the one that createFacebookFriendItemRenderer() gives its
    // tiles, so the two have to change together. The Ref in the function keeps the theme alive
    // while the list can still ask for tiles.
    dialog->addList(make<InfiniteTiledList>([kept = Ref(this)] { return kept->createFacebookFriendItemRenderer(); },
        facebookFriendItemW, facebookFriendItemH, facebookFriendItemSpacing, int(facebookFriendItemColumns)));
    dialogAutoSize(*dialog);
    return dialog;
}

Ref<VMiniGameFacebookFriendItemRenderer> MiniGameTheme::createFacebookFriendItemRenderer()
{
    const auto tile = make<VMiniGameFacebookFriendItemRenderer>();
    // Takes only spacing and background from the settings of list items. Everything else, such as
    // the size, stays at the defaults of ButtonSettings.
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
    // A list with one column: it needs only the height of a row, which
    // createFacebookRequestItemRenderer() sets to the same value.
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
    const auto message = createText(facebookRequestItemTextSettings);
    message->setHeight(2 * message->height()); // a long name takes a second line
    row->addUsername(message);
    // The row asks the theme for its message when it has a request to show, as none is known yet
    // while the row is built.
    row->messageFormatter
        = [kept = Ref(this)](const FacebookRequest& value) { return kept->getFacebookRequestMessage(value); };
    row->addImage(getFacebookRequestTexture({}));
    row->applySettings(listItemButtonSettings);
    row->setH(facebookRequestItemH);
    return row;
}

// Friends, requests and the ranking all use this picture, so they share its size and the default
// texture.
Ref<VMiniGameFacebookPicture> MiniGameTheme::createFacebookPicture()
{
    return make<VMiniGameFacebookPicture>(game, PICTURE_SIZE, facebookDefaultPictureTexture);
}

// The request's data selects the text: "gift" leads to the key "fb.requests.gift", in which the
// sender's name replaces the parameter "name".
std::string MiniGameTheme::getFacebookRequestMessage(const FacebookRequest& value) const
{
    return game.lang.t("fb.requests." + value.data, { { "name", value.fromName } });
}

// Ignores its argument and returns the default picture for each request.
Ref<Texture> MiniGameTheme::getFacebookRequestTexture(const std::string&) const
{
    return facebookDefaultPictureTexture;
}

Ref<VMiniGameFacebookRankingItemRenderer> MiniGameTheme::createFacebookRankingItemRenderer()
{
    const auto tile = make<VMiniGameFacebookRankingItemRenderer>();
    // The cast comes before the division, so both steps round down: a gap of 15 gives a padding of
    // 7 and a gap of 3.
    tile->spacing.setPadding(int(gap) / 2);
    tile->spacing.setGap(int(gap) / 4);
    tile->addUsername(createText(facebookRankingUsernameTextSettings));
    tile->addPicture(createFacebookPicture());
    // Starts with neither icon nor text; only the style is fixed here.
    tile->addScore(createIconLabel(nullptr, {}, facebookRankingScoreIconLabelSettings));
    tile->inviteText = game.lang.t("lib.fb.invite");
    return tile;
}

// Adds the message before the buttons, through addShareMessage(), and leaves the dialog's title as
// createDialog() made it.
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
    // Works on a copy, so the fixed box of 400 by 100 doesn't affect the messages of other
    // dialogs.
    auto letters = dialogSettings.textSettings;
    letters.width = 400;
    letters.height = 100;
    dialog.addMessage(createText(letters));
}

}
