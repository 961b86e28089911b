#include "game/market/VAuctions.h"

#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/market/VOffersList.h"
#include "game/market/VPlayerAuctionItem.h"
#include "game/market/VPostFilter.h"
#include "game/market/VPostSelectItem.h"
#include "game/team/Team.h"
#include "runtime/Box.h"

namespace game {

constexpr double PRODUCTION_WIDTH = 230, QUALITY_WIDTH = 230;
constexpr Millis POST_SETTLES = 500ms, QUALITY_SETTLES = 200ms;
constexpr auto ALL = "*";
constexpr std::size_t FEW_POSTS = 5;

void VAuctions::init()
{
    VPage::init();
    auto& theme = G::theme();
    const Lang& lang = G::lang();
    title->setText(lang.t("auction.title"));
    title->setVisible(false);
    _producing = make<VHeaderCurrency>("recruiterProduction", "yellow");
    _producing->setW(PRODUCTION_WIDTH);
    addChild(_producing);
    _video = theme.createButtonMain(lang.t("lib.payments.free"), theme.texture("icon_video"));
    _video->addTag(theme.createIconLabelBlack(theme.texture("icon_recruiterPoints")));
    _video->setW(Theme::buttonLargeW);
    _video->setVisible(false);
    addChild(_video);
    _points = make<VHeaderCurrency>("recruiterPoints");
    addChild(_points);

    _list = make<VOffersList>(InfiniteContainer::rowsOf<VPlayerAuctionItem>());
    _list->signalClick.listen(life(), [this] {
        if (const auto item = _list->selectedItem())
            _selectFn(Ref(static_cast<Auction*>(item.get())));
    });
    addChild(_list);

    _filterTitle = theme.createTextWhite();
    _filterTitle->setAutoSizeH(true);
    _filterTitle->setText(lang.t("auction.filter.title") + ":");
    addChild(_filterTitle);
    addPosts();
    _quality = theme.createSlider();
    _quality->signalChange.listen(life(), [this] {
        showQuality();
        filterLater(QUALITY_SETTLES);
    });
    addChild(_quality);
    _qualityMin = make<VHeaderCurrency>("quality");
    _qualityMin->badge().setVisible(false);
    _qualityMin->setTouchable(false);
    _qualityMin->setW(QUALITY_WIDTH);
    addChild(_qualityMin);
    showQuality();
}

void VAuctions::addPosts()
{
    if (C::AUCTIONS_POSTS.size() < FEW_POSTS) {
        _postFilter = make<Container>();
        for (const auto& post : C::AUCTIONS_POSTS) {
            const auto toggle = _toggles.emplace_back(make<VPostFilter>(post));
            toggle->signalToggled.listen(life(), [this] { filter(); });
            _postFilter->addChild(toggle);
        }
        LayoutHorizontal(*_postFilter, G::theme().gap).update(true);
        return addChild(_postFilter);
    }
    _posts = G::theme().createHorizontalSelect<VPostSelectItem>();
    InfiniteContainer::Items posts { boxed(ALL) };
    for (const auto& post : C::AUCTIONS_POSTS)
        posts.push_back(boxed(post));
    _posts->setItems(std::move(posts));
    _posts->setSelectedIndex(0);
    _posts->signalClick.listen(life(), [this] { filterLater(POST_SETTLES); });
    _posts->resize(Theme::buttonMediumW, _posts->left()->h());
    _postFilter = _posts;
    addChild(_postFilter);
}

void VAuctions::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.auctions.applyTo(auctions);
    data.production.applyTo(_production);
    data.selectFn.applyTo(_selectFn);
    data.filterFn.applyTo(_filterFn);
    data.productionFn.applyTo(_producing->click);
    data.recruiterPointsFn.applyTo(_points->click);
    data.videoFn.applyTo(_video->click);

    const Lang& lang = G::lang();
    _producing->setTextLabel(lang.t("auction.production") + ": " + VPlayerItem::perHour(_production));
    _producing->badge().setVisible(bool(_producing->click));
    _onMoney = _team ? _team->signalMoneyChanged.listen(shown(), [this] { showPoints(); }) : Handle();
    showPoints();
    _list->refill(insertHeader({ auctions.begin(), auctions.end() }));
    const double reward = _production * C::AUCTIONS_VIDEO_HOURS() + C::AUCTIONS_VIDEO_MIN_POINTS();
    _video->setTextTag("+" + lang.number(toInt(reward)));
    _video->setVisible(_video->click && _team && _team->auctionsVideo > 0);
}

void VAuctions::cleanup()
{
    VPage::cleanup();
    auctions.clear();
    _list->setItems({});
    if (_posts)
        _posts->setSelectedIndex(0);
    for (const auto& toggle : _toggles)
        toggle->setSelected(false);
    _quality->setProgress(0);
    showQuality();
    _video->setVisible(false);
}

void VAuctions::showPoints() { _points->setTextLabel(_team ? G::lang().number(_team->recruiterPoints()) : ""); }

double VAuctions::quality() const
{
    if (!_team)
        return 0;
    const double best = std::max(_team->highestQuality, C::playersCaracsMax(unsigned(_team->level)));
    return toInt(best * _quality->progress());
}

void VAuctions::showQuality()
{
    _qualityMin->setTextLabel(G::lang().t("auction.filter.qualityMin") + ": " + toText(quality()));
}

// The last of many changes counts, unless the player has left by then.
void VAuctions::filterLater(Millis delay)
{
    _onFilter = delayedCall(shown(), delay, [this] { filter(); });
}

void VAuctions::filter()
{
    std::vector<std::string> posts;
    for (const auto& toggle : _toggles)
        if (toggle->selected())
            posts.push_back(toggle->post());
    if (_posts && _posts->selectedIndex() > 0)
        posts.push_back(labelOf(_posts->selectedItem()));
    _filterFn(posts, quality());
}

void VAuctions::resize(double width, double height)
{
    VPage::resize(width, height);
    if (!_qualityMin)
        return;
    const double gap = G::theme().gap;
    _producing->setX(innerL() + gap);
    _points->setX(innerR() - _points->w());
    _video->setX(half(_producing->x() + _producing->w() + _points->x() - _video->w()));
    const double bar = _video->h();
    for (const Ref<Container>& part : std::initializer_list<Ref<Container>> { _producing, _video, _points })
        part->setY(innerT() + half(bar - part->h()));

    const double foot = innerB() - _postFilter->h();
    _list->setX(innerL());
    _list->setY(innerT() + bar + gap);
    _list->resize(innerW(), foot - gap - _list->y());

    _postFilter->setX(innerL() + _filterTitle->width() + gap);
    _qualityMin->setX(innerR() - QUALITY_WIDTH);
    _quality->setX(_postFilter->x() + _postFilter->w() + 2 * gap);
    _quality->setW(_qualityMin->x() - 2 * gap - _quality->x());
    _filterTitle->setX(innerL());
    for (const Ref<DisplayObject>& part :
        std::initializer_list<Ref<DisplayObject>> { _filterTitle, _postFilter, _quality, _qualityMin })
        part->setY(foot + half(_postFilter->h() - part->layoutHeight()));
}

}
