/*
 * Lays out a title, a stack of rows and a button on a panel whose height follows from the number
 * of rows. The constructor places everything in the panel's own coordinates, and reposition()
 * scales and centers the panel as a whole. show() hands out a promise that is resolved on
 * disposal, whatever caused it.
 */
#include "app/TrialBoard.h"

#include "core/windows/Palette.h"
#include "runtime/Numbers.h"
#include "runtime/display/TextBox.h"
#include "runtime/display/Touch.h"

namespace app {

constexpr double WIDTH = 480, EDGE = 8, RADIUS = 20, PADDING = 16;
constexpr double TITLE_HEIGHT = 56, ROW_HEIGHT = 36, ROW_GAP = 2, BUTTON_HEIGHT = 60;
constexpr double OVERLAY_ALPHA = 0.7;

// `_height` must match the layout below. Before u() is applied, three rows give 56 + 3 * 36 + 2 *
// 16 + 60 = 256.
TrialBoard::TrialBoard(const std::string& title, const std::vector<Row>& rows, const std::string& closeText)
    : _overlay(&add<Quad>(1, 1, Palette::NIGHT))
    , _panel(&add<Group>())
    , _height(u(TITLE_HEIGHT) + double(rows.size()) * u(ROW_HEIGHT) + 2 * u(PADDING) + u(BUTTON_HEIGHT))
{
    _overlay->setAlpha(OVERLAY_ALPHA);
    const double width = u(WIDTH), edge = u(EDGE), radius = u(RADIUS);
    auto& frame = _panel->add<Plate>(Plate::Style { radius, radius, Plate::buttonLayers(Palette::ROYAL) });
    // The frame sticks out by the edge on each side, so the panel's origin remains the corner of
    // the content.
    frame.setPosition(-edge, -edge);
    frame.setSize(width + 2 * edge, _height + 2 * edge);
    // Taking the edge off the radius, 20 - 8 = 12, keeps the inner corners parallel to the outer
    // ones.
    _panel->add<Plate>(Plate::Style { radius - edge, radius - edge, { { Palette::NAVY } } }).setSize(width, _height);
    _panel->add<TextBox>(width, u(TITLE_HEIGHT), title, style(18, Palette::PURE, true, HorizontalAlign::Center))
        .setAutoScale(true);

    double y = u(TITLE_HEIGHT);
    for (const auto& row : rows) {
        addRow(row, y);
        y += u(ROW_HEIGHT);
    }
    // After three rows `y` is 56 + 108 = 164, so the button spans 180 to 240 and leaves one
    // padding of 16 below it.
    _panel->add<AlertButton>(closeText, AlertOption(closeText, Palette::INK, Palette::GRASS), [this] { goBack(); })
        .place(y + u(PADDING), width, u(BUTTON_HEIGHT));
}

void TrialBoard::addRow(const Row& row, double y)
{
    // The quad is lower than the row's pitch, 34 instead of 36, which leaves the gap between rows.
    const double width = u(WIDTH) - 2 * u(PADDING), height = u(ROW_HEIGHT) - u(ROW_GAP);
    auto& ground = _panel->add<Quad>(width, height, row.isLit ? Palette::ROYAL : Palette::NIGHT);
    ground.setPosition(u(PADDING), y);
    for (const auto& [text, align] :
        { std::pair(row.name, HorizontalAlign::Left), std::pair(row.figure, HorizontalAlign::Right) }) {
        auto& box = _panel->add<TextBox>(width - 2 * u(PADDING), height, text,
            style(16, row.isLit ? Palette::PURE : Palette::HAZE, row.isLit, align));
        box.setAutoScale(true);
        box.setPosition(2 * u(PADDING), y);
    }
}

// Keeps touches from the views below the window.
void TrialBoard::construct()
{
    signalTouch.listen(life(), [](TouchEvent& event) { event.stopPropagation(); });
}

Promise<> TrialBoard::show()
{
    // Sizes the overlay, which is 1×1 until then, and places the panel before it appears.
    reposition();
    appear(*_panel);
    return _closed.promise();
}

void TrialBoard::onDispose()
{
    _closed.resolve();
    UIContainer::onDispose();
}

void TrialBoard::reposition()
{
    const Point stage = stageSize();
    _overlay->setSize(stage.x, stage.y);
    // The scale has to fit the frame too. Centering can ignore it, since it sticks out equally on
    // opposite sides.
    const double edges = 2 * u(EDGE), scale = scaleFor(u(WIDTH) + edges, _height + edges);
    _panel->setScale(scale);
    _panel->setPosition(half(stage.x - u(WIDTH) * scale), half(stage.y - _height * scale));
}

}
