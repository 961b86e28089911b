/*
 * Shows a window with a title, a message, inputs and buttons, and delivers the answer through a
 * promise. Each show function adds its buttons, sets the actions that enter() and goBack() run,
 * and calls open(), which fills in the texts, lays out the parts and lets the panel appear. The
 * built-in answers go through hide(), and their promise completes once the panel has disappeared.
 * Buttons and inputs are never removed here, so an Alert is meant for one call of a show function.
 */
#include "core/windows/Alert.h"

#include "core/windows/Palette.h"
#include "runtime/Numbers.h"
#include "runtime/Tween.h"
#include "runtime/display/Touch.h"

namespace core {

constexpr double VEIL = 0.7;
// Lengths in the units of u(), which converts them before they are used as coordinates.
constexpr double RADIUS = 20, EDGE = 8, PADDING = 20, SPACING = 2;
constexpr double BUTTON_HEIGHT = 60, BUTTON_SPACING = 2;
constexpr double LABEL_HEIGHT = 20, INPUT_HEIGHT = 30, INPUT_RADIUS = 6;
constexpr Millis INVALID_TIME = 2000ms;

static Plate::Style rounded(double radius, std::vector<Plate::Layer> layers)
{
    const double size = UIContainer::u(radius);
    return { size, size, std::move(layers) };
}

// Highlights the main answer, unless it has a colour of its own.
static AlertOption lit(AlertOption answer)
{
    if (!answer.backgroundColor)
        answer.backgroundColor = Palette::GRASS;
    return answer;
}

// An input field with its name above it.
struct Alert::Input : Group {
    Input(const std::string& name, bool isPassword)
        : label(&add<TextBox>(0, u(LABEL_HEIGHT), name, style(14, Palette::HAZE, false, HorizontalAlign::Left)))
        , background(&add<Plate>(Plate::Style()))
        , editor(&add<TextEditor>(0, u(INPUT_HEIGHT), style(18, Palette::INK, false, HorizontalAlign::Left)))
    {
        editor->setPassword(isPassword);
        show(Palette::CONCRETE);
    }
    void construct() override
    {
        editor->signalFocus.listen(life(), [this] { editor->selectAll(); });
    }

    void show(Color color)
    {
        const double radius = u(INPUT_RADIUS);
        background->setStyle({ radius, radius, Plate::inputLayers(color) });
    }
    bool validate(const AlertField& field)
    {
        const bool valid = !field.validate || field.validate(editor->text());
        show(valid ? Palette::CONCRETE : Palette::CORAL);
        // The new handle takes the place of the old one, so an earlier timer can't end a later
        // mark too soon. A valid input needs no timer, since its colour is normal already.
        _restoring
            = valid ? Handle() : Ref<Hook>(&delayedCall(life(), INVALID_TIME, [this] { show(Palette::CONCRETE); }));
        return valid;
    }
    // Returns the y for the next input.
    double place(double y, double width)
    {
        // The editor is narrower than its background by the inset on both sides, which keeps the
        // text clear of the round corners.
        const double top = u(LABEL_HEIGHT) + u(SPACING), inset = u(INPUT_RADIUS);
        setPosition(u(PADDING), y);
        label->setWidth(width);
        background->setY(top);
        background->setSize(width, u(INPUT_HEIGHT));
        editor->setPosition(inset, top);
        editor->setWidth(width - 2 * inset);
        // Label, gap, field and gap: the next input is 20 + 2 + 30 + 2 = 54 units lower.
        return y + top + u(INPUT_HEIGHT) + u(SPACING);
    }

    TextBox* label;
    Plate* background;
    TextEditor* editor;

private:
    Handle _restoring;
};

// Later children are drawn over earlier ones, so the overlay comes before the panel, and the frame
// before the body. The overlay starts as 1 by 1 and gets the size of the stage in reposition().
// The body has a radius of 20 - 8 = 12, so that its corners run parallel to those of the frame.
Alert::Alert(double width, double height)
    : _width(u(width))
    , _height(u(height))
    , _overlay(&add<Quad>(1, 1, Palette::NIGHT))
    , _panel(&add<Group>())
    , _frame(&_panel->add<Plate>(rounded(RADIUS, Plate::buttonLayers(Palette::ROYAL))))
    , _body(&_panel->add<Plate>(rounded(RADIUS - EDGE, { { Palette::NAVY } })))
    , _title(&_panel->add<TextBox>(0, 0, "", style(18, Palette::PURE, true, HorizontalAlign::Center)))
    , _message(&_panel->add<TextBox>(0, 0, "", style(18, Palette::HAZE, false, HorizontalAlign::Center)))
{
    _overlay->setAlpha(VEIL);
    _title->setAutoSize(AutoSize::Vertical);
    _message->setAutoScale(true);
}

// Touches must not reach anything beneath the window.
void Alert::construct()
{
    signalTouch.listen(life(), [](TouchEvent& event) { event.stopPropagation(); });
}

AlertButton& Alert::addButton(const std::string& text, Fn<void()> click, const AlertOption& settings)
{
    _buttons.push_back(&_panel->add<AlertButton>(text, settings, std::move(click)));
    return *_buttons.back();
}

TextEditor& Alert::addInput(const std::string& name, bool isPassword)
{
    _inputs.push_back(&_panel->add<Input>(name, isPassword));
    return *_inputs.back()->editor;
}

Promise<bool> Alert::show(const std::string& text, const std::string& title, const AlertOption& caption)
{
    const Deferred<bool> closed;
    const auto close = [this, closed] { hide().then([closed] { closed.resolve(true); }); };
    // A button with its own click neither hides the window nor resolves the promise. With an empty
    // caption there is no button, and enter() does nothing.
    if (!caption.text.empty()) {
        _accept = caption.click ? caption.click : Fn<void()>(close);
        addButton(caption.text, _accept, caption);
    }
    open(text, title);
    return closed.promise();
}

Promise<bool> Alert::showConfirm(
    const std::string& text, const std::string& title, const AlertOption& accept, const AlertOption& reject)
{
    const Deferred<bool> answered;
    // Makes the handler for one answer. It resolves after the panel has disappeared, so the caller
    // can open the next window without an overlap.
    const auto answer
        = [=, this](bool accepts) { return [=, this] { hide().then([=] { answered.resolve(accepts); }); }; };
    _accept = answer(true);
    addButton(accept.text, _accept, lit(accept));
    addButton(reject.text, answer(false), reject);
    // Going back counts as the second button and resolves with false.
    _cancel = answer(false);
    open(text, title);
    return answered.promise();
}

Promise<AlertOption> Alert::showOptions(
    const std::vector<AlertOption>& options, const std::string& text, const std::string& title)
{
    const Deferred<AlertOption> chosen;
    for (const AlertOption& option : options) {
        const auto choose = [=, this] { hide().then([=] { chosen.resolve(option); }); };
        addButton(option.text, choose, option);
        // If several options are marked, the last one wins. If none is, goBack() does nothing.
        if (option.isBack)
            _cancel = choose;
    }
    open(text, title);
    return chosen.promise();
}

Promise<std::vector<std::string>> Alert::showPrompt(const std::vector<AlertField>& fields, const std::string& text,
    const std::string& title, const AlertOption& caption, const AlertOption& cancel)
{
    const Deferred<std::vector<std::string>> entered;
    for (const AlertField& field : fields)
        addInput(field.name, field.isPassword);
    const auto accept = [=, this] {
        // An invalid input leaves the window open and the promise pending.
        if (!validate(fields))
            return;
        std::vector<std::string> texts;
        for (const Input* input : _inputs)
            texts.push_back(input->editor->text());
        hide().then([=] { entered.resolve(texts); });
    };
    if (!caption.text.empty()) {
        _accept = accept;
        addButton(caption.text, _accept, lit(caption));
    }
    if (!cancel.text.empty()) {
        _cancel = [=, this] { hide().then([=] { entered.reject("cancelled"); }); };
        addButton(cancel.text, _cancel, cancel);
    }
    if (!_accept)
        _accept = _cancel; // the only button
    open(text, title);
    if (!_inputs.empty())
        _inputs.front()->editor->focus();
    return entered.promise();
}

// Stops at the first invalid input.
bool Alert::validate(const std::vector<AlertField>& fields)
{
    // Inputs and fields are matched by index. showPrompt() adds one input for each field, but an
    // addInput() before it would shift them.
    for (std::size_t i = 0; i < fields.size(); ++i) {
        if (!_inputs[i]->validate(fields[i]))
            return false;
    }
    return true;
}

void Alert::open(const std::string& text, const std::string& title)
{
    _title->setMarkup(title);
    _message->setMarkup(text);
    layOut();
    appear(*_panel);
}

void Alert::goBack()
{
    // _hidden is set as soon as the panel begins to disappear, so going back can't give a second
    // answer during the animation.
    if (_cancel && !_hidden)
        _cancel();
}

void Alert::enter()
{
    if (_accept && !_hidden)
        _accept();
}

Promise<> Alert::hide()
{
    // The animation starts once. Later calls get the same promise and complete together with the
    // first.
    if (!_hidden)
        _hidden = disappear(*_panel);
    return *_hidden;
}

void Alert::layOut()
{
    const double padding = u(PADDING), width = _width - 2 * padding;
    _title->setPosition(padding, padding);
    _title->setWidth(width);
    // Without a title, the message takes its place at the top.
    _message->setPosition(padding, padding + (_title->text().empty() ? 0 : _title->boxHeight() + padding));
    _message->setWidth(width);
    // The box must follow the text here, because the sum below needs its real height.
    _message->setAutoSize(AutoSize::Vertical);

    double y = _message->y() + _message->boxHeight() + padding;
    for (Input* input : _inputs)
        y = input->place(y, width);
    if (!_inputs.empty())
        y += padding / 2;
    // The window shrinks to its content. Only inputs make it higher than requested: a long message gets smaller
    // letters.
    if (y > _height && _inputs.empty()) {
        _message->setAutoSize(AutoSize::None);
        // At a height of 300 units and without a title, the message gets 300 - 20 - 20 = 260. The
        // constructor has turned on automatic scaling, which fits the text into that.
        _message->setHeight(_height - _message->y() - padding);
    } else {
        _height = y;
    }

    // The buttons are placed below _height and are not part of it.
    y = _height + u(BUTTON_SPACING);
    for (AlertButton* button : _buttons) {
        button->place(y, _width, u(BUTTON_HEIGHT));
        y += u(BUTTON_HEIGHT) + u(BUTTON_SPACING);
    }
    const double edge = u(EDGE);
    // The frame sticks out on all sides, so its corner has negative coordinates and the origin of
    // the panel stays at the corner of the body.
    _frame->setPosition(-edge, -edge);
    _frame->setSize(_width + 2 * edge, panelHeight() + 2 * edge);
    _body->setSize(_width, panelHeight());
    reposition();
}

double Alert::panelHeight() const
{
    // A height of 200 with two buttons gives 200 + 2 * (60 + 2) + 8 = 332 units. The last button
    // ends at 324, which leaves the width of the edge beneath it.
    const double buttons = double(_buttons.size()) * (u(BUTTON_HEIGHT) + u(BUTTON_SPACING));
    return _height + buttons + (_buttons.empty() ? 0 : u(EDGE));
}

void Alert::reposition()
{
    const Point stage = stageSize();
    _overlay->setSize(stage.x, stage.y);
    // The edges count for the scale, so that the frame fits on the stage too. They are left out of
    // the centring, since they are equal on opposite sides: on a stage 1000 wide, a panel of 400
    // at scale 1 starts at 300.
    const double height = panelHeight(), edges = 2 * u(EDGE), scale = scaleFor(_width + edges, height + edges);
    _panel->setScale(scale);
    _panel->setPosition(half(stage.x - _width * scale), half(stage.y - height * scale));
}

}
