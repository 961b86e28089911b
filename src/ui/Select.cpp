/*
 * Shows one chosen value in a button and supplies the values to choose from as items for a list. A
 * value travels boxed: setValue() hands it to the embedded option's setData(), which unboxes it
 * and asks the select's format functions for text and icon. Rows of a list take the same path
 * through setData().
 */
#include "ui/Select.h"

#include "runtime/Box.h"

#include <algorithm>

namespace ui {

SelectOption::SelectOption(Select& select)
    : _select(&select)
{
    if (select.formatIcon())
        addIconImage(select.settings.iconTexture);
    addLabel(make<Text>(select.settings.optionTextSettings));
}

SelectOption::SelectOption(Select& select, const ButtonSettings& settings)
    : SelectOption(select)
{
    Button::applySettings(settings);
}

void SelectOption::setData(Ref<Object> item)
{
    InfiniteContainerItemButton::setData(item);
    // Without a list, the option is shown as not selected.
    setSelected(list() && list()->isSelected(item));
    const auto select = _select.lock();
    // A disposed select's functions may need what is gone with it.
    if (!select || select->disposed())
        return;
    const Value value = unboxed(item);
    if (icon() && select->formatIcon()) {
        const auto texture = select->formatIcon()(value);
        setIconTexture(texture);
        icon()->setVisible(bool(texture));
    }
    if (label() && select->formatText()) {
        const auto text = select->formatText()(value);
        setTextLabel(text);
        label()->setVisible(!text.empty());
    }
}

Select::Select(const SelectSettings& settings_)
    : settings(settings_)
{
    addOption(make<SelectOption>(*this));
    if (settings.iconTexture) {
        alignRight = true;
        addIconImage(settings.iconTexture);
    }
    Select::applySettings(settings.buttonSettings);
}

void Select::setValue(Value value)
{
    _value = std::move(value);
    if (_option)
        _option->setData(boxed(_value));
}

void Select::setValues(Values values)
{
    // The function keeps the values, so each call of values() returns a fresh copy. The other
    // overload also clears a selected value that is no longer among them.
    setValues([values = std::move(values)] { return values; });
}

void Select::clearUnknownValue()
{
    if (_value && !std::ranges::count(values(), _value))
        setValue({});
}

InfiniteContainer::Items Select::items() const
{
    // setValues() must have come before, since values() calls the stored function without a check.
    InfiniteContainer::Items items;
    std::ranges::transform(values(), std::back_inserter(items), boxed);
    return items;
}

void Select::setFormatText(TextOf format)
{
    _formatText = std::move(format);
    // Setting the same value again makes the option format it anew.
    setValue(_value);
}

void Select::setFormatIcon(IconOf format)
{
    _formatIcon = std::move(format);
    setValue(_value);
}

void Select::setW(double w)
{
    Button::setW(w);
    // A select made by the default constructor has no option until addOption().
    if (!_option)
        return;
    _option->setX(innerL());
    _option->setW(innerW());
}

void Select::setH(double h)
{
    Button::setH(h);
    if (!_option)
        return;
    _option->setY(innerT());
    _option->setH(innerH());
}

}
