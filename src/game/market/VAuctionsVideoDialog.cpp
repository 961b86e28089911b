/*
 * Shows how many videos are left to watch and a button whose label and state follow the search for
 * one. setup() drives this: the label is animated until a call brings showVideoFn, and then offers
 * the video or says that there is none.
 */
#include "game/market/VAuctionsVideoDialog.h"

#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/team/Team.h"
#include "game/view/placeInside.h"
#include "game/view/warn.h"
#include "ui/Button.h"
#include "ui/Image.h"

namespace game {

constexpr std::string_view DOTS = "...";

void VAuctionsVideoDialog::init()
{
    VDialog::init();
    auto& theme = G::theme();
    const Lang& lang = G::lang();
    title->setText(lang.t("videos.auctions.title"));
    _picture = add<Image>(theme.texture("video", "misc2"));
    _description = put(theme.createTextWhite());
    _description->setAutoSizeV(true);
    _description->setText(lang.t("videos.auctions.description",
        { { "hours", C::AUCTIONS_VIDEO_HOURS() }, { "points", C::AUCTIONS_VIDEO_MIN_POINTS() } }));
    _remaining = put(theme.createTextWhiteSmall());
    _watch = theme.createButtonMain(" ");
    _watch->setName("watch");
    _watch->setW(Theme::buttonLargeW);
    addButton(_watch);
    const auto searching = lang.t("lib.payments.videos.searching");
    // The animation gets the text both without and with its dots: "Searching..." has 12
    // characters, of which the first 9 are the start. A translation without dots is used whole.
    const auto start = searching.substr(0, searching.size() - (searching.ends_with(DOTS) ? DOTS.size() : 0));
    _search = make<CycleAnimationText>(*_watch->label(), start, searching);
}

void VAuctionsVideoDialog::setup(const Data& data)
{
    const Lang& lang = G::lang();
    data.team.applyTo(_team);
    data.showVideoFn.applyTo(_watch->click);
    // Without a team the number counts as 0, which also shows the warning below.
    const int left = _team ? _team->auctionsVideo : 0;
    _remaining->setText(
        lang.t("videos.auctions.remaining", Value::record({ { "n", left }, { "max", C::AUCTIONS_VIDEO_MAX() } })));
    warn(*_remaining, left < 1);

    _watch->setEnabled(bool(_watch->click));
    if (!data.showVideoFn.isGiven()) {
        _search->play();
        return;
    }
    _search->stop();
    _watch->setTextLabel(lang.t(_watch->click ? "lib.payments.videos.watch" : "lib.payments.videos.none"));
}

void VAuctionsVideoDialog::cleanup()
{
    VDialog::cleanup();
    // Without this, the next opening would start its search with the button enabled for the former
    // video.
    _watch->click = nullptr;
    _search->stop();
}

void VAuctionsVideoDialog::layOut(Room inner)
{
    const double gap = G::theme().gap;
    // The height of the description follows from its width, so the width must be set before the
    // loop reads the height.
    _description->setWidth(inner.width);
    // Goes from the bottom up: the remaining number is lowest, the description above it, and the
    // picture gets the rest.
    for (const auto& text : { _remaining, _description }) {
        inner.takeBottom(gap);
        spread(*text, inner.takeBottom(text->height()));
    }
    inner.takeBottom(gap);
    placeInside(*_picture, inner, GROWN);
}

}
