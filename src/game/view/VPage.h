#pragma once

#include "game/view/VView.h"
#include "runtime/display/Quad.h"

namespace game {

// A screen that takes the place of the map, without a frame. Its loading display covers only itself.
class VPage : public VView {
public:
    // Without a title, unless the page shows it.
    void init() override;
    void showLoading() override;
    void hideLoading() override;

    void cleanup() override;
    void resize(double width, double height) override;

protected:
    // Dims what lies behind the page.
    void addFog();
    // The same, and a plate on it that holds the page.
    void addPlate();
    // The same, with the stadium at night in the dark.
    void addStadium();
    void showFog(bool shown);
    void showStadium(bool shown);

private:
    void cover();

    Ref<Quad> _fog;
    Ref<Image> _plate;
    Ref<Image> _stadium;
    Ref<VMiniGameLoading> _loading;
};

}
