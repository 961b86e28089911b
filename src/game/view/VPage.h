#pragma once

#include "game/view/VView.h"
#include "runtime/display/Quad.h"

namespace game {

// A screen without a frame that takes the place of the map. Its loading display covers only the page.
class VPage : public VView {
public:
    // Hides the title. Pages with a title show it again afterwards.
    void init() override;
    void showLoading() override;
    void hideLoading() override;

    void cleanup() override;
    void resize(double width, double height) override;
    using VView::shown;

protected:
    // Dims what lies behind the page. Call only one of addFog(), addPlate() and addStadium(), in init().
    void addFog();
    // Like addFog(), with a plate behind the content of the page.
    void addPlate();
    // Like addFog(), with a dark picture of the stadium at night.
    void addStadium();
    // Show or hide what was added. showFog() does so with the picture of the stadium, too.
    void showFog(bool shown);
    void showStadium(bool shown); // only after addStadium()

private:
    void cover();

    Ref<Quad> _fog;
    Ref<Image> _plate;
    Ref<Image> _stadium;
    Ref<VMiniGameLoading> _loading;
};

}
