/*
 * Provides two pages of samples: one stacks lists of players, teams and gear, the other shows
 * auctions in different states. player() and team() make the objects with fixed figures, and the
 * row classes add columns to the game's own items. Times are set relative to now, so the samples
 * look the same whenever a page is opened.
 */
#include "Looks.h"
#include "core/TimeUtils.h"
#include "edition/USPlayer.h"
#include "game/C.h"
#include "game/market/Auction.h"
#include "game/market/Gear.h"
#include "game/market/VAuctionDetails.h"
#include "game/market/VGearsList.h"
#include "game/player/VPlayerItem.h"
#include "game/team/Team.h"
#include "game/team/VTeamItem.h"

namespace looks {

namespace {

    // A row with all that rows of players and teams can show.
    class PlayerRow : public RowOf<Player, VPlayerItem> {
    public:
        // construct() creates the columns and show() fills them, so both have to use this same
        // array.
        static constexpr Column<Player> COLUMNS[] { AGE, ENERGY };

    protected:
        void show(const Ref<Player>& shown) override
        {
            // The first entry of the list is null, so null comes through here as well.
            setPlayer(shown);
            showColumns(COLUMNS, shown);
        }
        void construct() override
        {
            VPlayerItem::construct();
            addColumns(COLUMNS);
        }
    };

    class TeamRow : public RowOf<Team, VTeamItem> {
    public:
        // Shows the team that the row already holds once more, so that its columns are refreshed
        // along with the rest.
        void update() override { show(team); }

    protected:
        void show(const Ref<Team>& shown) override
        {
            setTeam(shown);
            showColumns(COLUMNS, shown);
        }
        void construct() override
        {
            VTeamItem::construct();
            addColumns(COLUMNS);
        }

    private:
        static constexpr Column<Team> COLUMNS[] { level(110), quality(110), fans(110), ranking(110) };
    };

    // Without an injury the last argument is NAN, and adding it to the current time gives NAN
    // again, which is neither before nor after any moment. Kofi Mensah's 5 hours put his
    // injuryTime that far ahead.
    Ref<Player> player(const char* name, const char* post, int age, double energy, int salary, double injury = NAN)
    {
        const auto made = make<edition::USPlayer>();
        made->name = name;
        made->post = post;
        made->age = age;
        made->energy = energy;
        made->energySpeed = 1;
        made->updateTime = TimeUtils::now();
        made->injuryTime = TimeUtils::now() + injury;
        made->salary = salary;
        made->maxSalary = 1000;
        for (const auto& carac : C::TRAINABLE_CARACS())
            made->set(carac, 42);
        return made;
    }

    Ref<Team> team(const char* name, int level, int ranking, bool me = false)
    {
        const auto made = make<Team>();
        made->setName(name);
        made->level = level;
        made->ranking = ranking;
        made->me = me;
        made->quality = 31.257;
        // Grows with the level: 4 gives 4800 and 12 gives 14400.
        made->setSpectators(1200 * level);
        return made;
    }

    class Rows : public Container {
    public:
        // Lays out the three lists below each other with gaps of 20: players end at 280, teams
        // reach from 300 to 490 and gear starts at 510. The widths come from w(), so the page's
        // width has to be set before its height.
        void setH(double h) override
        {
            Container::setH(h);
            _players->resize(w(), 280);
            _teams->setY(300);
            _teams->resize(w(), 190);
            _gears->setY(510);
            _gears->setW(w());
        }

    protected:
        void construct() override
        {
            Container::construct();
            _players = G::theme().createInfiniteList<PlayerRow>();
            // Both lists begin with a null entry, ahead of the real ones.
            _players->setItems({ nullptr, player("Jonah Whitlock", "QB", 24, 92, 600),
                player("Marcus Adeyemi-Washington", "WR", 31, 45, 40), player("Piotr Zielinski", "C", 25, 71, 12),
                player("Kofi Mensah", "DL", 23, 30, 999, 5 * C::HOUR), player("Ray Castillo", "K", 28, 100, 300) });
            addChild(_players);
            _teams = G::theme().createInfiniteList<TeamRow>();
            _teams->setItems({ nullptr, team("Cedar Comets", 12, 1), team("River Otters", 4, 1204, true),
                team("Les Aigles de Trois-Rivières", 7, 88) });
            addChild(_teams);
            _gears = &add<VGearsList>();
            std::vector<Ref<Gear>> gears;
            // The value is taken before it is raised, so the helmet gets -1, the pads 0, the
            // gloves 1 and the shoes 2.
            int level = -1;
            for (const auto* type : { "helmet", "pads", "gloves", "shoes" })
                gears.push_back(make<Gear>(type, level++));
            _gears->setupGears(gears);
        }

    private:
        Ref<InfiniteList> _players;
        Ref<InfiniteList> _teams;
        VGearsList* _gears = nullptr;
    };
    const Page rows("rows", []() -> Ref<Container> { return make<Rows>(); });

    class Auctions : public Sheet {
    protected:
        void construct() override
        {
            Sheet::construct();
            auto& auctions = samples("Auctions");
            const auto leader = team("Les Aigles de Trois-Rivières", 7, 88);
            // Adds one sample. The team is taken by value and then moved on, so the caller's
            // leader stays usable for a later call. The time is an offset from now.
            const auto show = [&](Ref<Team> highest, double value, double most, bool follows, bool own, double time) {
                const auto offer = make<Auction>(nullptr, value);
                offer->team = std::move(highest);
                offer->valueMax = most;
                offer->followed = follows;
                offer->own = own;
                offer->endTime = TimeUtils::now() + time;
                auctions.add<VAuctionDetails>("").setup(*offer);
            };
            // In turn: another team leads, the manager's own team leads with a maximum of 2000 and
            // 40 seconds left, the auction is the manager's own, and nobody has made an offer.
            show(leader, 1250, NAN, true, false, 2.4 * C::HOUR);
            show(team("River Otters", 4, 1204, true), 1250, 2000, true, false, 40 * C::SECOND);
            show(leader, 900, NAN, true, true, 26 * C::HOUR);
            // An offset of -1 puts the end into the past, so this auction is over when it appears.
            show(nullptr, 100, NAN, false, false, -1);
        }
    };
    const Page auctions("auctions", []() -> Ref<Container> { return make<Auctions>(); });

}

}
