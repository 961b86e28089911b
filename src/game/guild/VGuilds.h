#pragma once

#include "game/guild/Guild.h"
#include "game/view/VPage.h"
#include "ui/Input.h"

namespace game {

// The lists of guilds: the ranking, or recommended guilds with a search. Here the manager can join or create a guild.
class VGuilds : public VPage {
public:
    using Guilds = std::vector<Ref<Guild>>;
    enum Tab { RANKING, RECOMMENDED };
    struct Data {
        IfGiven<int> tab {};
        IfGiven<Ref<Team>> team {}; // the manager's club
        IfGiven<bool> hasClubhouse {}; // without one, the manager can't join or create a guild
        IfGiven<Guilds> ranking {};
        // The field by which guilds are ranked; empty for fans.
        IfGiven<std::string> rankingType {};
        IfGiven<Guilds> recommended {};
        IfGiven<std::string> searched {}; // the name that was searched for, or empty
        IfGiven<Guilds> search {}; // what was found; unless empty, it shows in place of `recommended`
        IfGiven<Fn<void(const Ref<Guild>&)>> selectFn {};
        // Called by the buttons of the two tabs, which don't change `tab` themselves.
        IfGiven<Action> rankingFn {};
        IfGiven<Action> recommendedFn {};

        IfGiven<Action> createFn {};
        IfGiven<Fn<std::optional<Promise<>>(const Ref<Guild>&)>> joinFn {};
        IfGiven<Fn<std::optional<Promise<>>(const std::string& name)>> searchFn {};
        IfGiven<Action> moreRankingFn {};
        IfGiven<Action> moreSearchFn {};
        IfGiven<Action> helpFn {};
    };

    void init() override;
    void setup(const Data& data);
    void cleanup() override;

    const Guilds& ranking() const { return _ranking.guilds; }
    const Guilds& recommended() const { return _recommended.guilds; }
    const Guilds& search() const { return _search.guilds; }
    const std::string& rankingType() const { return _rankingType; }
    bool canJoin() const; // also whether the manager can create a guild
    // Add further guilds to a list. If `guilds` is empty, the list is complete, and its button for more disappears.
    void addRankingGuilds(const Guilds& guilds) { addGuilds(_ranking, guilds); }
    void addSearchGuilds(const Guilds& guilds) { addGuilds(_search, guilds); }
    Promise<> join(const Ref<Guild>& guild) { return _joinFn(guild).value_or(resolvedWith()); }

protected:
    void layOut(Room inner) override;

private:
    struct Section {
        Guilds guilds;
        Ref<ListOf<Guild>> list;
        Ref<Button> more; // loads more guilds; null if the list is always complete
    };

    void create(Section& section, Ref<ListOf<Guild>> list, bool hasMore);
    static void placeMore(const Section& section, bool visible);
    void addGuilds(Section& section, const Guilds& guilds);
    Section& shownSection();
    bool foundNothing() const { return _tab == RECOMMENDED && !_searched.empty() && _search.guilds.empty(); }

    int _tab = RANKING;
    Ref<Team> _team;
    bool _hasClubhouse = true;
    std::string _rankingType;
    std::string _searched;
    Section _ranking;
    Section _recommended;
    Section _search;
    Fn<std::optional<Promise<>>(const Ref<Guild>&)> _joinFn;
    Fn<std::optional<Promise<>>(const std::string&)> _searchFn;

    Ref<Button> _help;
    Ref<Text> _none;
    Ref<Text> _note; // why the manager can't join or create a guild
    Ref<Input> _searchInput;
    Ref<Button> _searchButton;
    Ref<Button> _rankingTab;
    Ref<Button> _recommendedTab;
    Ref<Button> _create;
};

}
