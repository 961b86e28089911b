/*
 * Builds a page with a list of auctions, a bar of currencies above it and the filter controls
 * below. setup() stores the fields that are given and redraws from the stored state, so a call may
 * pass just what has changed. A change of a control ends in filter(), which hands the chosen posts
 * and the least quality to the callback; the page itself filters nothing, and the auctions to show
 * come in through setup().
 */
#include "game/market/VAuctions.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/market/VOffersList.h"
#include "game/market/VPlayerAuctionItem.h"
#include "game/market/VPostFilter.h"
#include "game/market/VPostSelectItem.h"
#include "game/team/Team.h"
#include "game/view/VHeaderCurrency.h"

namespace game {

constexpr double PRODUCTION_WIDTH = 230, QUALITY_WIDTH = 230;
constexpr Millis POST_FILTER_DELAY = 500ms, QUALITY_FILTER_DELAY = 200ms;
constexpr auto ALL_POSTS = "*";
constexpr std::size_t FEW_POSTS = 5;

void VAuctions::init()
{
    VPage::init();
    auto& theme = G::theme();
    const Lang& lang = G::lang();
    title->setText(lang.t("auction.title"));
    _producing = add<VHeaderCurrency>("recruiterProduction", "yellow");
    _producing->setW(PRODUCTION_WIDTH);
    _video = put(theme.createButtonMain(lang.t("lib.payments.free"), theme.texture("icon_video")));
    _video->addTag(theme.createIconLabelBlack(theme.texture("icon_recruiterPoints")));
    _video->setW(Theme::buttonLargeW);
    _video->label()->setSettings(_video->label()->settings().aligned(HorizontalAlign::Left)); // away from the points
    _video->setVisible(false);
    _points = add<VHeaderCurrency>("recruiterPoints");

    _list = add<VOffersList<Auction>>(InfiniteContainer::rowsOf<VPlayerAuctionItem>());
    _none = put(theme.createTextWhite());
    _none->setText(lang.t("auction.none"));
    _none->setVisible(false);

    _filterTitle = put(theme.createTextWhite());
    // layOut() reserves the title's own width, so that width has to follow the text.
    _filterTitle->setAutoSizeH(true);
    _filterTitle->setText(LangUtils::label(lang, "auction.filter.title"));
    addPosts();
    _quality = put(theme.createSlider());
    _quality->signalChange.listen(life(), [this] {
        showQuality();
        filterLater(QUALITY_FILTER_DELAY);
    });
    _qualityMin = add<VHeaderCurrency>("quality");
    _qualityMin->badge().setVisible(false);
    _qualityMin->setTouchable(false);
    _qualityMin->setW(QUALITY_WIDTH);
    showQuality();
}

// Makes one of two controls. With up to four posts, each gets a toggle and several can be chosen
// at once; from five on, a select offers one post or all. _postFilter holds whichever was made, so
// layOut() treats both alike, while _posts stays null in the first case and _toggles empty in the
// second.
void VAuctions::addPosts()
{
    if (C::AUCTIONS_POSTS.size() < FEW_POSTS) {
        _postFilter = add<Container>();
        for (const auto& post : C::AUCTIONS_POSTS) {
            const auto toggle = _postFilter->put(_toggles.emplace_back(make<VPostFilter>(post)));
            toggle->signalToggled.listen(life(), [this] { filter(); });
        }
        return LayoutHorizontal(*_postFilter, G::theme().gap).update(true);
    }
    _posts = G::theme().createHorizontalSelect<VPostSelectItem>();
    // The entry for all posts comes first, so index 0 means no filter by post; chosenPosts() and
    // cleanup() rely on that.
    std::vector<std::string> posts { ALL_POSTS };
    posts.insert(posts.end(), C::AUCTIONS_POSTS.begin(), C::AUCTIONS_POSTS.end());
    _posts->show(posts);
    _posts->setSelectedIndex(0);
    _posts->signalClick.listen(life(), [this] { filterLater(POST_FILTER_DELAY); });
    _posts->resize(Theme::buttonMediumW, _posts->left()->h());
    _postFilter = put(_posts);
}

void VAuctions::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.auctions.applyTo(auctions);
    data.production.applyTo(_production);
    data.selectFn.applyTo(_list->select);
    data.filterFn.applyTo(_filterFn);
    data.productionFn.applyTo(_producing->click);
    data.recruiterPointsFn.applyTo(_points->click);
    data.videoFn.applyTo(_video->click);

    const Lang& lang = G::lang();
    _producing->setTextLabel(LangUtils::label(lang, "auction.production", VPlayerItem::perHour(_production)));
    _producing->badge().setVisible(bool(_producing->click));
    _points->watch(_team);
    _list->refill(auctions);
    _none->setVisible(auctions.empty());
    // With 20 points an hour, 4 hours and a minimum of 50, for example, the button promises 20 * 4
    // + 50 = 130 points.
    const double reward = _production * C::AUCTIONS_VIDEO_HOURS() + C::AUCTIONS_VIDEO_MIN_POINTS();
    _video->setTextTag("+" + lang.number(toInt(reward)));
    _video->setVisible(_video->click && _team && _team->auctionsVideo > 0);
    // The manager may have chosen a filter while the page was loading.
    if (data.filterFn.isGiven() && (!chosenPosts().empty() || quality() > 0)) {
        // A call without filterFn, such as setupAuctions(), must not get here, or each filtered
        // result would ask for the next one. The label is renewed because quality() was 0 until
        // the team was known.
        showQuality();
        filterLater(0ms);
    }
}

// Sets the controls back to no filter, so that setup() finds nothing chosen when the page opens
// again.
void VAuctions::cleanup()
{
    VPage::cleanup();
    auctions.clear();
    _list->show({});
    _none->setVisible(false);
    if (_posts)
        _posts->setSelectedIndex(0);
    for (const auto& toggle : _toggles)
        toggle->setSelected(false);
    _quality->setProgress(0);
    showQuality();
    _video->setVisible(false);
}

// The slider spans 0 to the greater of the club's highestQuality and the limit for its level: with
// 60 and 80, half way gives 40. Without a team there is no scale, and the result is 0.
double VAuctions::quality() const
{
    if (!_team)
        return 0;
    const double best = std::max(_team->highestQuality, C::playersCaracsMax(unsigned(_team->level)));
    return toInt(best * _quality->progress());
}

void VAuctions::showQuality()
{
    const auto& lang = G::lang();
    _qualityMin->setTextLabel(LangUtils::label(lang, "auction.filter.qualityMin", toText(quality())));
}

// Filters after a delay, so that several changes make one call.
void VAuctions::filterLater(Millis delay)
{
    _onFilter = delayedCall(shown(), delay, [this] { filter(); });
}

std::vector<std::string> VAuctions::chosenPosts() const
{
    std::vector<std::string> posts;
    for (const auto& toggle : _toggles)
        if (toggle->selected())
            posts.push_back(toggle->post());
    if (_posts && _posts->selectedIndex() > 0)
        posts.push_back(*_posts->selected());
    return posts;
}

void VAuctions::filter() { _filterFn(chosenPosts(), quality()); }

// Each take shrinks the room that is left, so the order matters: the slider gets what the other
// parts of the foot leave, and the list what bar and foot leave.
void VAuctions::layOut(Room inner)
{
    const double gap = G::theme().gap;
    Room bar = inner.takeTop(_video->h(), gap);
    ui::place(*_producing, bar.takeLeft(_producing->w() + gap), HorizontalAlign::Right);
    ui::place(*_points, bar.takeRight(_points->w()));
    ui::place(*_video, bar, HorizontalAlign::Center);

    Room foot = inner.takeBottom(_postFilter->h(), gap);
    ui::place(*_filterTitle, foot.takeLeft(_filterTitle->width(), gap));
    ui::place(*_postFilter, foot.takeLeft(_postFilter->w(), 2 * gap));
    ui::place(*_qualityMin, foot.takeRight(QUALITY_WIDTH, 2 * gap));
    spread(*_quality, foot);
    fill(*_list, inner);
    spread(*_none, inner);
}

}
