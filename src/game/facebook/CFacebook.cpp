/*
 * Connects the requests and share dialogs of the social framework with the club, the guild chat
 * and the page. Incoming requests are first filtered by getPendingRequests(), and those that the
 * manager accepts go through acceptRequests(), which also shows and books the heals among them. A
 * match is shared through one dialog with two ways out: the framework's own, started by
 * showShare(), and the guild's chat, which shareInChat() serves from a button of that dialog.
 */
#include "game/facebook/CFacebook.h"

#include "game/C.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/facebook/VShareDialog.h"
#include "game/guild/CChat.h"
#include "game/match/Match.h"
#include "game/team/CTeam.h"
#include "ui/Action.h"

#include <algorithm>

namespace game {

constexpr unsigned HEALS = 5; // number of heals in a gift

CFacebook::CFacebook(CMain& root)
    : MiniGameFacebook(root)
    , _cmain(root)
{
}

// Created on first use, because the texts must be loaded first.
const MiniGameFacebook::RequestTypes& CFacebook::requestTypes()
{
    if (_types.empty()) {
        const auto text = [this](const char* name) { return game.lang.t(std::string("fb.sendRequest.") + name); };
        _types = {
            { "invite", { text("invite"), text("invite") } },
            { "challenge", { text("challenge"), text("challenge") } },
            { "heals", { text("ask_heals"), text("send_heals"), 24h } },
        };
    }
    return _types;
}

// Invitations and challenges need no answer once the manager is in the game.
Promise<MiniGameFacebook::Requests> CFacebook::getPendingRequests()
{
    Requests requests = co_await MiniGameFacebook::getPendingRequests();
    const auto needsAnswer = [](const Ref<FacebookRequest>& request) {
        return request->fromId.empty() || (request->data != "ask_invite" && request->data != "ask_challenge");
    };
    // Moves the requests to delete to the end and keeps the order of the rest: heals A,
    // invitation, heals B becomes heals A, heals B, invitation. A request without a sender is kept
    // whatever its data says.
    const auto others = std::ranges::stable_partition(requests, needsAnswer);
    // The requests are copied for this call, since the erase below destroys them in the list.
    consumeRequests({ others.begin(), others.end() });
    requests.erase(others.begin(), others.end());
    co_return requests;
}

Promise<> CFacebook::acceptRequests(Requests requests)
{
    // Counted before the list is moved away below. Entries that are null or not enabled don't
    // count; two accepted gifts make 2 * 5 = 10 heals.
    const auto gifts = unsigned(std::ranges::count_if(
        requests, [](const auto& request) { return request && request->enabled && request->data == "send_heals"; }));
    if (gifts)
        _cmain.cui->playHealFly(gifts * HEALS);
    return MiniGameFacebook::acceptRequests(std::move(requests)).always(life(), [this, gifts] {
        if (gifts)
            _cmain.cteam->resetUpdateTimeTeam(_cmain.team);
    });
}

Promise<bool> CFacebook::shareMatch(Ref<Match> match)
{
    // If the club didn't play at home, the guest counts as its side. The own score comes first in
    // the text: a 1-3 away win is shared as "3-1".
    const bool isHome = match->dom->team && match->dom->team->me;
    const auto& mine = isHome ? match->dom : match->ext;
    const auto& other = isHome ? match->ext : match->dom;
    // The cast isn't checked, so getShareDialog() must return a VShareDialog here.
    const auto dialog = Ref(static_cast<VShareDialog*>(getShareDialog().get()));
    dialog->setup({ .chatFn = _cmain.team->guild
            ? Action([this, match, asking = dialog.get()] { return shareInChat(match, asking); })
            : nullptr });
    return showShare({
        .type = "match",
        .textParams = { { "score", std::to_string(mine->score) + "-" + std::to_string(other->score) },
            { "opponent", other->name() } },
        .uri = "?matchId=" + std::to_string(match->matchId),
        .picture = publicUrl() + "facebook/share/" + C::SPORT.matchPicture + ".jpg" + publicParams(),
    });
}

Promise<> CFacebook::shareInChat(Ref<Match> match, Ref<VShareDialog> asking)
{
    // Each step waits for the one before. If the confirmation or the sending fails, the dialog
    // stays open.
    co_await _cmain.cui->showConfirm(game.lang.t("guild.action.shareMatch.confirm"));
    co_await _cmain.cchat->sendMatch(match);
    game.ui->hideDialog(asking);
}

Promise<> CFacebook::invite() { return showSendRequest("ask_invite"); }
Promise<> CFacebook::ask_heals() { return showSendRequest("ask_heals"); }

Promise<> CFacebook::challengeFriend(Ref<FacebookFriend> challenged)
{
    // Goes straight to one friend, without the dialog that invite() uses. The data is one of the
    // two kinds that getPendingRequests() deletes on the receiving side.
    return sendRequest("ask_challenge", getRequestAskMessage("challenge"), { challenged->id });
}

}
