#pragma once

#include "game/challenge/VChallenge.h"
#include "game/challenge/VChallengeDetails.h"
#include "game/view/VPage.h"
#include "ui/ZoomManager.h"

namespace game {

// The page with the opponents whom the manager may challenge, on a map of the world.
class VChallenges : public VPage {
public:
    struct Data {
        IfGiven<Ref<Team>> team {}; // the manager's own club
        IfGiven<std::vector<Ref<Challenge>>> challenges {};
        IfGiven<Action> rankingFn {};

        // The actions of an opponent's card. The other two are ignored without startFn.
        IfGiven<Fn<std::optional<Promise<>>(const Ref<Team>&)>> teamFn {}; // shows a club
        IfGiven<Fn<std::optional<Promise<>>(const Ref<Challenge>&)>> startFn {};
        IfGiven<Fn<std::optional<Promise<>>(const Ref<Challenge>&)>> replaceFn {}; // looks for another opponent
    };

    void init() override;
    void beforeShow() override;
    void setup(const Data& data);
    void update() override { setup({}); }
    void showState(); // updates the manager's ranking, and when he can play the next challenges
    void cleanup() override;
    void resize(double width, double height) override;
    // Has no effect while the pictures of the map are being loaded.
    void hideLoading() override;

private:
    void showMapPictures();
    void showMap();
    void markOwnClub();
    void layOutState();
    void center();
    void tap();
    void select(VChallenge& marker);
    void approach(); // moves the map to the selected club
    void deselect();
    void showDetails();
    void updateDetails();

    Ref<Team> _team;
    VChallengeDetails::Data _actions;
    std::vector<Ref<Challenge>> _challenges;
    // Set by the first call of setup() or resize() since the page opened. Every later call centres the map.
    bool _isHalfReady = false;
    bool _loadsMap = false;

    Ref<Quad> _window; // the mask of the page
    Ref<Container> _map;
    std::array<Image*, 2> _background {};
    VChallenge* _own = nullptr; // the manager's club; null if it has no place on the map
    std::vector<VChallenge*> _markers;
    VChallenge* _selected = nullptr;
    Ref<VChallengeDetails> _details;
    Ref<ZoomManager> _zoom;
    Ref<TouchListener> _touch;

    Container* _state = nullptr; // the manager's ranking, and how many challenges he has left
    Ref<Image> _stateBackground;
    Ref<Button> _rankingButton;
    Ref<Text> _ranking;
    Ref<Text> _remaining;
};

}
