/*
 * Provides three pages of small views: a list beside tabs, a sheet of badges and advice, and an
 * animated celebration. In each view construct() creates the children; where they need a layout,
 * setW() or setH() places them afterwards. Lists and Celebration read w() in setH(), so their
 * width has to be set before their height.
 */
#include "Looks.h"
#include "game/player/VPlayerTab.h"
#include "game/tutorial/VTooltip.h"
#include "game/view/VFirework.h"
#include "game/view/VFlyAnimationOverlay.h"
#include "game/view/VItem.h"
#include "game/view/VNotification.h"
#include "game/view/VRanking.h"
#include "runtime/Box.h"

namespace looks {

namespace {

    // A row of a league table. A null item turns it into the heading, with "Club" and the titles
    // in place of a name and numbers. construct() has to come first, since setData() and setW()
    // both use the texts it creates and the number of columns it sets.
    class Row : public VItem {
    public:
        void setData(Ref<Object> item) override
        {
            VItem::setData(item);
            _name->setText(item ? labelOf(item) : "Club");
            // The figures are 1, 4, 7 and 10, so the last column also shows two digits.
            for (unsigned n = 0; n < columnNumber; ++n)
                _columns[n]->setText(item ? std::to_string(3 * n + 1) : TITLES[n]);
        }
        void setW(double w) override
        {
            VItem::setW(w);
            _name->setX(padding);
            // The name gets the room before the first column, less the padding on both sides.
            _name->setWidth(columnX(0) - 2 * padding);
            for (unsigned n = 0; n < columnNumber; ++n)
                _columns[n]->setX(columnX(n));
        }

    protected:
        void construct() override
        {
            VItem::construct();
            // Has to be set before the loop below, which gives this width to each column.
            columnWidth = 50;
            // Taken from TITLES, as is the size of _columns, so loops up to columnNumber stay
            // inside both arrays.
            columnNumber = TITLES.size();
            _name = addText(HorizontalAlign::Left);
            for (auto& column : _columns)
                (column = addText(HorizontalAlign::Right))->setWidth(columnWidth);
        }

    private:
        // A title added here brings its own column, because the sizes are derived from this array.
        static constexpr std::array TITLES { "W", "L", "T", "Pts" };
        Text* _name = nullptr;
        std::array<Text*, TITLES.size()> _columns {};
    };

    // A column of tabs beside a list of rows.
    class Lists : public Container {
    public:
        // The tabs take 200 and the list starts at 230, which leaves a gap of 30. On a page 760
        // wide the list gets 530.
        void setH(double h) override
        {
            Container::setH(h);
            _tabs->resize(200, h);
            _rows->setX(230);
            _rows->resize(w() - 230, h);
        }

    protected:
        void construct() override
        {
            Container::construct();
            _tabs = G::theme().createVerticalTabset(InfiniteContainer::rowsOf<VPlayerTab>());
            _tabs->setItems({ make<PlayerTab>("General"), make<PlayerTab>("Offense"),
                make<PlayerTab>("Équipes spéciales"), make<PlayerTab>("Locked", false), make<PlayerTab>("Settings") });
            // Selects "Offense". The items have to be there first for the index to mean something.
            _tabs->setSelectedIndex(1);
            addChild(_tabs);
            _rows = G::theme().createInfiniteList<Row>();
            // The null at the front becomes the heading, see Row::setData().
            _rows->setItems({ nullptr, boxed("Harbor Hawks"), boxed("River City Bears"), boxed("Les Aigles de Québec"),
                boxed("Mountain Lions") });
            addChild(_rows);
        }

    private:
        Ref<InfiniteList> _tabs;
        Ref<InfiniteList> _rows;
    };
    const Page lists("lists", []() -> Ref<Container> { return make<Lists>(); });

    class Badges : public Sheet {
    protected:
        void construct() override
        {
            Sheet::construct();
            auto& places = samples("Places");
            // One colour for each place in the loop below, which reads it at place - 1. A further
            // place needs a further colour.
            constexpr std::array<Color, 4> COLORS { 0xffd700, 0xc0c0c0, 0xcd7f32, 0xffffff };
            for (int place = 1; place <= 4; ++place) {
                auto& ranking = places.add<VRanking>("");
                // The fourth sample shows 1204 to try a number of four digits in the badge.
                ranking.setRank(place < 4 ? place : 1204);
                ranking.setBackgroundColor(COLORS[std::size_t(place - 1)]);
            }
            auto& counts = samples("Notifications");
            // One, two and three digits, to show how the badge copes with longer counts.
            for (const auto* count : { "3", "12", "120" })
                counts.add<VNotification>("").label().setText(count);

            auto& bubbles = samples("Advice");
            const std::string text = "The stadium is full! Build a higher one to sell more tickets for the next match.";
            // Sets up a bubble and then shows it. The three calls try a short text, a long one
            // limited to a width of 400, and the same long one with a function to call.
            const auto bubble = [&](const VAdvice::Data& data) {
                auto& shown = bubbles.add<VAdvice>("");
                shown.setup(data);
                shown.show();
            };
            bubble({ .text = "Collect your money." });
            bubble({ .text = text, .maxWidth = 400 });
            bubble({ .text = text, .showFn = [] { }, .maxWidth = 400 });
        }
    };
    const Page badges("badges", []() -> Ref<Container> { return make<Badges>(); });

    // Money flies from the left to the right under a firework.
    class Celebration : public Container {
    public:
        // Places the views and starts the animations at once. The positions have to be set first,
        // because the flight runs between the two quads. Setting the height again starts both
        // animations again.
        void setH(double h) override
        {
            Container::setH(h);
            _firework->setX(half(w()));
            // A quarter of the way down: with a height of 400 the firework is at 100 and the money
            // flies at 200.
            _firework->setY(half(h / 2));
            _from->setY(h / 2);
            // The quad is 40 wide, so it ends at the right edge.
            _to->setX(w() - 40);
            _to->setY(h / 2);
            _firework->play();
            _flights->playAnimationFly(G::theme().texture("icon_money"), _from, _to, 5);
        }

    protected:
        void construct() override
        {
            Container::construct();
            _from = &add<Quad>(40, 40);
            _to = &add<Quad>(40, 40);
            // Added after the quads, so that the firework and the flying money lie above them.
            _firework = &add<VFirework>();
            _flights = &add<VFlyAnimationOverlay>();
        }

    private:
        // Plain pointers, since the container holds the children that add() creates.
        Quad* _from = nullptr;
        Quad* _to = nullptr;
        VFirework* _firework = nullptr;
        VFlyAnimationOverlay* _flights = nullptr;
    };
    const Page celebration("celebration", []() -> Ref<Container> { return make<Celebration>(); });

}

}
