#pragma once

#include "core/Deferred.h"
#include "core/windows/AlertButton.h"
#include "core/windows/UIContainer.h"
#include "edition/Forward.h"
#include "runtime/display/Quad.h"

namespace app {

using namespace edition;

// A window with a list of names and figures, in the style of the alerts. TrialGames shows achievements and
// leaderboards in it.
class TrialBoard : public UIContainer {
public:
    struct Row {
        std::string name;
        std::string figure;
        bool isLit = false; // highlighted
    };
    TrialBoard(const std::string& title, const std::vector<Row>& rows, const std::string& closeText);

    // Returns a promise that resolves when the board is closed.
    Promise<> show();
    void reposition() override;

protected:
    void construct() override;
    void onDispose() override;
    void goBack() override { disappear(*_panel); }

private:
    void addRow(const Row& row, double y);

    Quad* _overlay;
    Group* _panel;
    double _height;
    Deferred<> _closed;
};

}
