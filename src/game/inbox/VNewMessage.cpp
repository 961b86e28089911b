/*
 * Runs the dialog for writing a message: a bar with the chosen recipients, a text area, and a list
 * of candidates that unfolds below the bar. setup() fills the candidates and picks the recipient
 * of a reply. Whatever changes _recipients must call showRecipients() afterwards, which brings the
 * chips, the placeholder and the send button into line. fillCandidates() also finds out whether
 * the manager is a captain, and addRecipients() relies on that.
 */
#include "game/inbox/VNewMessage.h"

#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/inbox/VMessageRecipientItem.h"
#include "game/team/Team.h"
#include "game/view/createLeft.h"
#include "runtime/Tween.h"
#include "ui/InfiniteContainerItemButton.h"

#include <algorithm>

namespace game {

constexpr double BAR_HEIGHT = 52, CHIPS_MARGIN = 50;
constexpr double PLACEHOLDER_ALPHA = 0.6;
constexpr double BELOW_LIST = 5;
// Lets a tween read and set the height of an object.
constexpr Property H { [](auto& of) { return of.h(); }, [](auto& of, double h) { of.setH(h); } };

namespace {

    // A selected recipient in the bar.
    class Chip : public RowOf<Team, InfiniteContainerItemButton> {
    protected:
        void show(const Ref<Team>& team) override { setTextLabel(team->name()); }
        void construct() override
        {
            InfiniteContainerItemButton::construct();
            applySettings(G::theme().buttonSettings, " ");
            label()->setSettings(G::theme().textSettingsBlackSmall);
            label()->setHeight(h()); // for two lines
        }
    };

}

void VNewMessage::init()
{
    VDialog::init();
    settings.isCloseableOutside = false;
    auto& theme = G::theme();
    const auto& lang = G::lang();
    title->setText(lang.t("message.action.new"));
    _bar = add<Image>(theme.insetTexture);
    _placeHolder = put(createLeft(theme.textSettingsWhite));
    _placeHolder->setAlpha(PLACEHOLDER_ALPHA);
    _chips = add<ListOf<Team, InfiniteCarousel>>(InfiniteContainer::rowsOf<Chip>(), Theme::buttonSmallW, theme.gap);
    _chips->paddingR = int(CHIPS_MARGIN);
    _chips->signalClick.listen(life(), [this] { onBarClick(); });

    _text = put(theme.createTextArea());
    _text->setMaxChars(int(C::INPUT_MAXCHARS()["letter"].number(0)));
    _text->signalChange.listen(life(), [this] { updateSend(); });
    // The dialog's focus() relies on this to close the list, as it does no more than focus the
    // text.
    _text->signalFocus.listen(life(), [this] { showCandidates(false); });

    _candidates = add<Container>();
    _candidatesBackground = &_candidates->add<Image>(theme.flatTexture);
    _candidatesList = _candidates->put(theme.createListOf<VMessageRecipientItem>());
    _candidatesList->select = [this](const Ref<Recipients>& chosen) {
        addRecipients(chosen->teams);
        focus(); // closes the list, too
    };

    _send = addButton(theme.createButtonMain(lang.t("message.action.send")), Theme::buttonLargeW);
    // If _sendFn returns no promise, there is nothing to wait for, and the button gets one that is
    // already resolved.
    _send->click = [this] { return _sendFn(_text->text(), _recipients).value_or(resolvedWith()); };
    showCandidates(false, false);
    showRecipients();
}

void VNewMessage::setup(const Data& data)
{
    data.guild.applyTo(_guild);
    data.sendFn.applyTo(_sendFn);
    // Starts from 0 on each call, so a setup() without replyTo makes a new message even after a
    // reply.
    int replyTo = 0;
    data.replyTo.applyTo(replyTo);
    _isReply = replyTo != 0;
    // A reply has no recipient when the club that it answers has left the guild.
    _placeHolder->setText(G::lang().t(_isReply ? "error.guild.notMember" : "message.recipients"));
    // Has to run before addRecipients(), which reads _isCaptain.
    fillCandidates();
    // If no member has the id, the recipients stay as they are; with none, the placeholder
    // explains why and sending stays disabled.
    if (_isReply && _guild)
        for (const auto& member : _guild->teams)
            if (member->teamId() == replyTo)
                addRecipients({ member->team() });
}

void VNewMessage::fillCandidates()
{
    const auto& lang = G::lang();
    const auto all = make<Recipients>(), captains = make<Recipients>();
    all->name = lang.t("message.lists.all");
    captains->name = lang.t("message.lists.righthands");
    // The two groups stand first, so that they can be cut off together below.
    std::vector<Ref<Recipients>> candidates { all, captains };
    _isCaptain = false;
    for (const auto& member : _guild ? _guild->teams : std::vector<Ref<GuildTeam>>()) {
        const auto team = member->team();
        // The new entry keeps its empty name, which marks it as a single club.
        candidates.emplace_back(make<Recipients>())->teams.push_back(team);
        all->teams.push_back(team);
        if (member->isAdmin())
            captains->teams.push_back(team);
        // True once the manager's own club turns up among the admins.
        _isCaptain |= team->me && member->isAdmin();
    }
    // Whether the manager is a captain is known only after the loop, so the groups are built in
    // any case and removed here if he isn't.
    if (!_isCaptain)
        candidates.erase(candidates.begin(), candidates.begin() + 2);
    _candidatesList->show(candidates);
}

void VNewMessage::cleanup()
{
    VDialog::cleanup();
    _recipients.clear();
    _guild = nullptr;
    _text->setText("");
    showCandidates(false, false);
    showRecipients();
}

void VNewMessage::addRecipients(const Teams& teams)
{
    for (const auto& team : teams) {
        // Someone who isn't a captain keeps one recipient, and a new choice replaces the old one.
        // As this happens for each team, a list of A and B would leave only B.
        if (!_isCaptain)
            _recipients.clear();
        // A club can be chosen alone and again within a group: A, followed by a group of A and B,
        // gives A and B.
        if (!std::ranges::count(_recipients, team))
            _recipients.push_back(team);
    }
    showRecipients();
}

void VNewMessage::showRecipients()
{
    _placeHolder->setVisible(_recipients.empty());
    _chips->refill(_recipients);
    updateSend();
}

// Text of nothing but white space counts as blank. Both conditions can change separately, so
// typing as well as a change of recipients leads here.
void VNewMessage::updateSend() { _send->setEnabled(!isBlank() && !_recipients.empty()); }

// A tap on a recipient removes him; a tap beside the recipients opens the list. The recipient of a reply can't be
// changed.
void VNewMessage::onBarClick()
{
    if (_isReply)
        return;
    const auto chosen = _chips->selected();
    if (!chosen)
        return showCandidates(!_areCandidatesShown);
    std::erase(_recipients, chosen);
    showRecipients();
}

void VNewMessage::showCandidates(bool shown, bool animate)
{
    _areCandidatesShown = shown;
    // The list takes the height of its rows, but at most half the dialog. If rows were 60 high and
    // the dialog 600, three candidates would give 3 * 60 - 5 = 175, and ten would be cut from 595
    // to 300. Without candidates this is -5, which the maximum below turns into 0.
    const double most = _candidatesList->count() * Theme::listItemHeight - BELOW_LIST;
    const double height = shown ? std::max<double>(0.0, std::min<double>(half(h()), most)) : 0;
    // Without a tween there is no onUpdate, so the parts must be laid out directly.
    if (!animate) {
        _candidates->setH(height);
        return layOutCandidates();
    }
    _unfolding
        = Handle(tween(*_candidates, shown ? 0.3s : 0.2s).to(H, height).onUpdate([this] { layOutCandidates(); }));
}

void VNewMessage::layOutCandidates()
{
    const double height = _candidates->h();
    _candidates->setVisible(height > 0);
    _candidatesBackground->setSize(_candidates->w(), height);
    // A strip of the background stays free below the list. While the list unfolds, the height can
    // be less than that strip, and the maximum avoids a negative size.
    _candidatesList->resize(_candidates->w(), std::max(height - BELOW_LIST, 0.0));
}

void VNewMessage::layOut(Room inner)
{
    const double gap = G::theme().gap;
    const Room bar = inner.takeTop(BAR_HEIGHT, gap);
    fill(*_bar, bar);
    spread(*_placeHolder, { bar.x + gap, bar.y, bar.width - 2 * gap, bar.height });
    fill(*_chips, bar);
    fill(*_text, inner);
    // The candidates hang from the lower edge of the bar and take no room from the text, so
    // opening them doesn't move anything else.
    _candidates->setPosition(bar.x + half(gap), bar.bottom());
    _candidates->setW(bar.width - gap);
    layOutCandidates();
}

}
