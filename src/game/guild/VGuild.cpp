/*
 * Shows one guild with its figures, description and members, and offers the buttons that fit the
 * manager's relation to it. setup() stores what it is given, subscribes to the guild's update
 * signal and calls update(), which copies the guild's values into the texts and decides which
 * buttons show. cleanup() ends the subscription and blanks the page until the next setup(). The
 * card and the shield depend on the height of the texts, so both update() and layOut() call
 * fitCard() once these are in place.
 */
#include "game/guild/VGuild.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/guild/Guild.h"
#include "game/team/Team.h"
#include "game/view/createLeft.h"
#include "game/view/placeInside.h"
#include "ui/Button.h"

namespace game {

constexpr double PROFILE_WIDTH = 0.3; // part of the page's width
constexpr double DIMMED_ALPHA = 0.85;
constexpr double LINE_GAP = 6, SMALLEST_SHIELD = 100;

void VGuild::init()
{
    VPage::init();
    addStadium();
    auto& theme = G::theme();
    const auto& lang = G::lang();

    _shield = &add<Image>(theme.texture("menu_guild_war", "misc"));
    _card = &add<Image>(theme.flatTexture);
    _profile = &add<Container>();
    _profileLayout.emplace(*_profile, LINE_GAP);
    _name = _profile->put(createLeft(theme.textSettingsWhite, true));
    _privacy = _profile->put(createLeft(theme.textSettingsWhiteSmall));
    _teams = _profile->put(createLeft(theme.textSettingsWhiteSmall));
    _fans = _profile->put(theme.createIconLabelWhiteSmall(theme.texture("icon_small_fans")));
    _fans->setIconAlign(HorizontalAlign::Left);
    _warWins = _profile->put(createLeft(theme.textSettingsWhiteSmall));
    _warPoints = _profile->put(createLeft(theme.textSettingsWhiteSmall));
    for (auto* line : each(_teams, _fans, _warWins, _warPoints))
        line->setAlpha(DIMMED_ALPHA);
    _scroller = &add<Scroller>();
    _scroller->scrollingX = false;
    _description = _scroller->put(createLeft(theme.textSettingsWhiteSmall, true));

    _list = put(theme.createTableOf<VGuildTeamItem>());

    const auto addAction = [this](Ref<Button> button) { return addButton(button, Theme::buttonMediumW); };
    _ranking = addAction(theme.createButton(lang.t("guild.ranking.title"), theme.texture("icon_black_ranking")));
    _message = addAction(theme.createButton(lang.t("message.action.new")));
    _note = buttons->put(theme.createTextWhite());
    _note->setAutoSizeH(true);
    _join = addAction(theme.createButtonMain(lang.t("guild.action.join")));
    _edit = addAction(theme.createButtonMain(lang.t("guild.action.edit"), theme.texture("icon_black_edit")));
    _leave = addAction(theme.createButton(lang.t("guild.action.leave"), theme.texture("icon_black_quit")));
    // Starts in the same blank state as between two guilds. This has to come last, since cleanup()
    // touches parts created above.
    cleanup();
}

void VGuild::setup(const Data& data)
{
    // A field that is absent from the data keeps its former value, so a later call can pass only
    // what changed. The first call must bring a guild, because its signal is used below.
    data.team.applyTo(_team);
    data.guild.applyTo(_guild);
    data.hasClubhouse.applyTo(_hasClubhouse);
    data.selectFn.applyTo(_list->select);
    data.rankingFn.applyTo(_ranking->click);
    data.messageFn.applyTo(_message->click);
    data.joinFn.applyTo(_join->click);
    data.editFn.applyTo(_edit->click);
    data.leaveFn.applyTo(_leave->click);
    _onGuild = _guild->signalUpdated.listen(life(), [this] { update(); });
    update();
}

void VGuild::update()
{
    const auto& lang = G::lang();
    const auto line = [&](const char* key, const std::string& value) {
        return LangUtils::label(lang, std::string("guild.carac.") + key, value);
    };
    _profile->setVisible(true);
    _name->setText(_guild->name);
    _name->setColor(_guild->color());
    _privacy->setText(lang.t("guild.privacy." + _guild->privacy(), { { "pointsRequired", _guild->pointsRequired } }));
    _teams->setText(line("teams", toText(_guild->nbTeams) + "/" + toText(_guild->maxTeams)));
    _fans->setText(lang.number(_guild->spectators));
    _warWins->setText(line("warWins", lang.number(_guild->warWins)));
    _warPoints->setText(line("warPoints", lang.number(_guild->warPoints)));
    _description->setText(_guild->description);
    _scroller->update();
    // Measures the description, so it must follow the new text.
    fitCard();

    _list->refill(_guild->teams);

    const bool own = _guild->own;
    _ranking->setVisible(own);
    // The title is read only for the manager's own guild, so _team may be null while another guild
    // is shown.
    _message->setVisible(own && _team->guildTitle >= GuildTeam::MEMBER);
    _join->setVisible(!own);
    const bool hasGuild = _team && _team->guild, canJoin = _hasClubhouse && !hasGuild;
    _join->setEnabled(canJoin);
    _note->setVisible(!own && !canJoin);
    // If the manager has a guild and also lacks a clubhouse, the text names the guild as the
    // reason.
    _note->setText(lang.t(hasGuild ? "error.guild.hasGuild" : "error.guild.noBuilding"));
    _edit->setVisible(own && _team->guildTitle >= GuildTeam::ADMIN);
    _leave->setVisible(own);
}

void VGuild::cleanup()
{
    VPage::cleanup();
    _onGuild.end();
    // Until the next guild is loaded, nobody knows which buttons the manager may use.
    for (auto* part : each(_profile, _ranking, _message, _note, _join, _edit, _leave))
        part->setVisible(false);
    _description->setText("");
    _list->show({});
}

// Ends the card one gap below the last text: the description, or the profile if there is none. A
// long description scrolls, so it counts only up to the scroller's height. With a card at y 100, a
// gap of 10 and texts ending at 400, the card is 310 high and the shield's room starts at 430. The
// null check covers a layout before the first setup().
void VGuild::fitCard()
{
    const double end = _guild && !_guild->description.empty()
        ? _scroller->y() + std::min(_scroller->h(), _description->height())
        : _profile->y() + _profile->h();
    const double gap = G::theme().gap;
    _card->setHeight(end + gap - _card->y());
    // The shield fills the space below the card.
    const double top = _card->y() + _card->height() + 2 * gap, room = innerB() - top;
    _shield->setVisible(room >= SMALLEST_SHIELD);
    placeInside(*_shield, { _card->x(), top, _card->width(), room });
}

void VGuild::layOut(Room inner)
{
    const double gap = G::theme().gap;
    Room left = inner.takeLeft(std::floor(inner.width * PROFILE_WIDTH), 2 * gap);
    _card->setPosition(left.x, left.y);
    _card->setWidth(left.width);
    // Insets the texts by one gap on each side of the card: a card 300 wide with a gap of 10
    // leaves 280.
    left = { left.x + gap, left.y + gap, left.width - 2 * gap, left.height - 2 * gap };
    for (const auto& line : _profile->children())
        if (line != _fans)
            line->setLayoutWidth(left.width);
    // The lines need their widths first, and the profile's height is read right after this.
    _profileLayout->update(true);
    ui::place(*_profile, left.takeTop(_profile->h(), gap));
    _description->setWidth(left.width);
    fill(*_scroller, left);
    // Needs the description's width and the scroller's place, both set just above.
    fitCard();
    fill(*_list, inner);
}

}
