#pragma once

#include "game/guild/Guild.h"
#include "game/view/VPage.h"
#include "ui/Input.h"

namespace game {

// All guilds by their rank, or those that suit the manager, with a search. From here he joins one or founds his own.
class VGuilds : public VPage {
public:
    using Guilds = std::vector<Ref<Guild>>;
    enum Tab { RANKING, RECOMMENDED };
    struct Data {
        Given<int> tab {};
        Given<Ref<Team>> team {}; // the manager's
        Given<bool> hasClubhouse {};
        Given<Guilds> ranking {};
        // The field of a guild that it goes by; empty for its fans.
        Given<std::string> rankingType {};
        Given<Guilds> recommended {};
        Given<std::string> searched {}; // the name; empty for none
        Given<Guilds> search {};
        Given<Fn<void(const Ref<Guild>&)>> selectFn {};
        Given<Action> rankingFn {};
        Given<Action> recommendedFn {};
        Given<Action> createFn {};
        Given<Fn<std::optional<Promise<>>(const Ref<Guild>&)>> joinFn {};
        Given<Fn<std::optional<Promise<>>(const std::string& name)>> searchFn {};
        Given<Action> moreRankingFn {};
        Given<Action> moreSearchFn {};
        Given<Action> helpFn {};
    };

    void init() override;
    void setup(const Data& data);

    const Guilds& ranking() const { return _ranking.guilds; }
    const Guilds& recommended() const { return _recommended.guilds; }
    const Guilds& search() const { return _search.guilds; }
    const std::string& rankingType() const { return _rankingType; }
    bool hasClubhouse() const { return _hasClubhouse; }
    // One more page of them; without any there are no more.
    void addRankingGuilds(const Guilds& guilds) { addGuilds(_ranking, guilds); }
    void addSearchGuilds(const Guilds& guilds) { addGuilds(_search, guilds); }
    Promise<> join(const Ref<Guild>& guild) { return _joinFn(guild).value_or(resolvedWith()); }

protected:
    void layOut(Room inner) override;

private:
    struct Shelf {
        Guilds guilds;
        Ref<ListOf<Guild>> list;
        Ref<Button> more; // null where all are there
    };

    void create(Shelf& shelf, Ref<ListOf<Guild>> list, bool hasMore);
    static void placeMore(const Shelf& shelf, bool visible);
    void addGuilds(Shelf& shelf, const Guilds& guilds);
    Shelf& shownShelf();
    bool foundNothing() const { return _tab == RECOMMENDED && !_searched.empty() && _search.guilds.empty(); }

    int _tab = RANKING;
    Ref<Team> _team;
    bool _hasClubhouse = true;
    std::string _rankingType;
    std::string _searched;
    Shelf _ranking;
    Shelf _recommended;
    Shelf _search;
    Fn<std::optional<Promise<>>(const Ref<Guild>&)> _joinFn;
    Fn<std::optional<Promise<>>(const std::string&)> _searchFn;

    Ref<Button> _help;
    Ref<Text> _none;
    Ref<Text> _note; // why he can't join any
    Ref<Input> _searchInput;
    Ref<Button> _searchButton;
    Ref<Button> _rankingTab;
    Ref<Button> _recommendedTab;
    Ref<Button> _create;
};

}
