/*
 * Lets the manager pick one of C::POSTS for a player and passes the choice to a callback. setup()
 * selects the player's present post. Both setup() and a change of the selection end in
 * showChosen(), which renews the description and decides whether the choice can be saved.
 */
#include "game/player/VPlayerPostChangeDialog.h"

#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/market/VPostSelectItem.h"
#include "game/player/Player.h"
#include "game/player/VPlayerHeading.h"
#include "ui/Button.h"

#include <algorithm>

namespace game {

void VPlayerPostChangeDialog::init()
{
    VDialog::init();
    auto& theme = G::theme();
    title->setVisible(false);
    _heading = add<VPlayerHeading>();
    _posts = put(theme.createHorizontalSelect<VPostSelectItem>());
    _posts->show(C::POSTS);
    _posts->signalChange.listen(life(), [this] { showChosen(); });
    _description = put(theme.createTextWhite());
    _description->setAutoSizeV(true);

    _save = theme.createButtonMain();
    _save->setName("save");
    _save->addTag(theme.createIconLabelBlack(theme.texture("icon_premium")));
    _save->setTextTag(G::lang().number(C::CHANGE_POST_PRICE()));
    _save->setW(Theme::buttonMediumW);
    _save->centerTag();
    _save->click = [this] { _saveFn(chosen()); };
    addButton(_save);
}

// Empty if nothing is selected, as when the player's post isn't in C::POSTS.
std::string VPlayerPostChangeDialog::chosen() const { return _posts->selected() ? *_posts->selected() : std::string(); }

void VPlayerPostChangeDialog::showChosen()
{
    const auto name = G::lang().st(C::postName(chosen()), "player.post." + chosen());
    _description->setText(G::lang().t("player.post.description", { { "post", name } }));
    // There is nothing to save without a choice or if the post stays the same.
    _save->setEnabled(!chosen().empty() && chosen() != _player->post);
}

void VPlayerPostChangeDialog::setup(const Data& data)
{
    data.player.applyTo(_player);
    data.saveFn.applyTo(_saveFn);
    _heading->setPlayer(_player.get());
    // The heading accepts a null player, but this line doesn't: setup() needs a player, given now
    // or earlier.
    const auto post = std::ranges::find(C::POSTS, _player->post);
    // The index counts from 0, so the third post gives 2, and -1 stands for no selection.
    _posts->setSelectedIndex(post == C::POSTS.end() ? -1 : int(post - C::POSTS.begin()));
    // Renews the text and the button even if another player has the same post, and so the same
    // index, as the one before.
    showChosen();
}

void VPlayerPostChangeDialog::layOut(Room inner)
{
    for (auto* part : each(_heading, _posts, _description)) {
        // The width must be set before the height is read, since the description grows with its
        // wrapped lines.
        part->setLayoutWidth(inner.width);
        ui::place(*part, inner.takeTop(part->layoutHeight(), 2 * G::theme().gap));
    }
}

}
