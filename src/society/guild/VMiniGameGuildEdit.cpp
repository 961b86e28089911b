/*
 * Builds, fills and checks the form for a guild's name, description, country and way of
 * recruiting. construct() makes the fields once; setup() stores the data and fills them from the
 * guild, or with defaults for a new one. On submit, onSubmit() checks the fields and calls the
 * submit function, which is expected to fetch the input through values(). The recruiting choice
 * also decides whether the field for the required points is visible.
 */
#include "society/guild/VMiniGameGuildEdit.h"

#include "runtime/Text.h"
#include "society/SocietyMember.h"
#include "ui/animations/OnceAnimationShake.h"

#include <algorithm>

namespace society {

constexpr double WIDTH = 500, HEIGHT = 420, GAP = 20;

void VMiniGameGuildEdit::construct()
{
    const double line = theme->buttonSettings->h;
    const auto addField = [&](const Ref<Input>& field, const char* placeHolder, std::size_t maxChars) {
        field->setPlaceHolder(game.lang.t(placeHolder));
        field->setMaxChars(int(maxChars));
        addChild(field);
    };
    _title = theme->createTextInput(0, unsigned(line));
    _title->setName("guild-name");
    addField(_title, "lib.guilds.edit.name", TITLE_MAX);
    _description = theme->createTextArea();
    addField(_description, "lib.guilds.edit.description", DESCRIPTION_MAX);

    _country = createSelect([this](const Value& code) {
        return game.lang.t(code ? "lib.countries." + toLower(code.text()) : "lib.countries.select");
    });
    _recruiting
        = createSelect([this](const Value& method) { return game.lang.t("lib.guilds.recruiting." + method.toText()); });
    _recruiting->setValues(
        { MiniGameGuild::RECRUITING_OPEN, MiniGameGuild::RECRUITING_INVITATION, MiniGameGuild::RECRUITING_REQUEST });
    // The listener uses `_points`, which is made just below, so nothing may dispatch this signal
    // before that.
    _recruiting->signalChanged.listen(
        life(), [this] { _points->setVisible(method() == MiniGameGuild::RECRUITING_OPEN); });
    _points = theme->createTextInput(0, unsigned(line));
    addField(_points, "lib.guilds.recruiting.points", 0);

    _submit = put(theme->createButtonMain(game.lang.t("lib.general.submit")));
    _submit->click = [this] { return onSubmit(); };
    // Has to come last, because layOut() uses all the fields made above.
    resize(WIDTH, HEIGHT);
}

Ref<Select> VMiniGameGuildEdit::createSelect(Select::TextOf format)
{
    const auto select = put(theme->createSelect());
    select->setFormatText(std::move(format));
    return select;
}

std::string VMiniGameGuildEdit::method() const { return std::string(_recruiting->value().text()); }

void VMiniGameGuildEdit::setup(const Data& data)
{
    data.member.applyTo(_member);
    data.guild.applyTo(_guild);
    data.countries.applyTo(_countries);
    data.price.applyTo(_price);
    data.currency.applyTo(_currency);
    data.submitFn.applyTo(_submitFn);
    // The choices are set before fill() selects one of them.
    _country->setValues({ _countries.begin(), _countries.end() });
    showPrice();
    fill();
}

void VMiniGameGuildEdit::showPrice()
{
    // Removes the price of an earlier setup, so that repeated calls don't pile up tags. A price of
    // 0 leaves the button without one.
    if (IconLabel* const former = _submit->tag())
        former->removeFromParent(true);
    _submit->addTag(_price > 0 ? theme->createIconLabelImage(_currency, game.lang.number(_price)) : nullptr);
}

void VMiniGameGuildEdit::fill()
{
    _title->setText(_guild ? _guild->name : "");
    _description->setText(_guild ? _guild->description : "");
    // The member is only read when there is no guild, so a form for a new guild needs one.
    const auto& country = _guild ? _guild->country : _member->country;
    _country->setValue(country.empty() ? Value() : country);
    _recruiting->setValue(_guild ? _guild->recruitingMethod() : MiniGameGuild::RECRUITING_OPEN);
    _points->setText(_guild && isSet(_guild->requiresPoints) ? toText(_guild->requiresPoints) : "");
    // Dispatched by hand, so that `_points` is shown or hidden correctly even if the method is the
    // same as before.
    _recruiting->signalChanged.dispatch();
}

MiniGameGuilds::Form VMiniGameGuildEdit::values() const
{
    // A temporary guild turns the method into the two flags, by the same rules as a real one. For
    // "request" both flags become true, isOpen() is false and the required points are 0, whatever
    // the hidden field contains.
    MiniGameGuild recruiting;
    recruiting.setRecruitingMethod(method());
    return {
        .name = _title->text(),
        .description = _description->text(),
        .country = std::string(_country->value().text()),
        .requiresInvitation = recruiting.requiresInvitation,
        .requiresRequest = recruiting.requiresRequest,
        .requiresPoints = recruiting.isOpen() ? parseInt(_points->text()) : 0,
    };
}

// Shakes all invalid fields at once, or submits the form.
Promise<> VMiniGameGuildEdit::onSubmit()
{
    // Puts fields that are still shaking back in their places.
    resize(w(), h());
    // Both limits are included: a name of length 3 is refused, 4 and 25 are accepted. An empty
    // description is valid.
    const std::size_t name = length16(_title->text()), description = length16(_description->text());
    const std::pair<DisplayObject*, bool> checks[] {
        { _title.get(), name >= TITLE_MIN && name <= TITLE_MAX },
        { _description.get(), description <= DESCRIPTION_MAX },
        { _country.get(), bool(_country->value()) },
    };
    bool isValid = true;
    for (const auto& [field, fits] : checks) {
        isValid &= fits;
        if (!fits)
            make<OnceAnimationShake>(field)->play();
    }
    // An entry such as 0 or -5 is no requirement, so the field is emptied instead of refused. This
    // happens before the submit function reads the values.
    if (parseInt(_points->text()) <= 0)
        _points->setText("");
    return isValid && _submitFn ? _submitFn().value_or(resolvedWith()) : resolvedWith();
}

void VMiniGameGuildEdit::layOut(Room inner)
{
    // The order of these steps sets the places: the title takes the top, then the submit button,
    // the recruiting row and the country are stacked upwards from the bottom. The description gets
    // what is left.
    spread(*_title, inner.takeTop(_title->h(), GAP));
    spread(*_submit, inner.takeBottom(_submit->h(), GAP));
    Room recruiting = inner.takeBottom(_recruiting->h(), GAP);
    // With a width of 500 and a gap of 20, the choice gets 240 and the points the other 240.
    spread(*_recruiting, recruiting.takeLeft(half(inner.width - GAP), GAP));
    spread(*_points, recruiting);
    spread(*_country, inner.takeBottom(_country->h(), GAP));
    ui::fill(*_description, inner);
}

}
