#include "ui/Select.h"

#include "runtime/Box.h"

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

void SelectOption::setData(Ref<Object> value)
{
    InfiniteContainerItemButton::setData(value);
    setSelected(list() && list()->isSelected(value));
    const auto select = _select.lock();
    if (!select)
        return;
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

void Select::addOption(Ref<SelectOption> option) { _option = put(std::move(option)); }

void Select::setValue(Ref<Object> value)
{
    _value = std::move(value);
    if (_option)
        _option->setData(_value);
}

void Select::setValues(Values values)
{
    setValues([values = std::move(values)] { return values; });
}

void Select::keepIfAmong()
{
    const Value plain = unboxed(_value);
    const bool isSet = _value && (plain || plain.isUndefined());
    if (isSet && !std::ranges::any_of(values(), [this](const auto& value) { return isSame(value, _value); }))
        setValue(nullptr);
}

void Select::setFormatText(LabelProvider format)
{
    _formatText = std::move(format);
    setValue(_value);
}

void Select::setFormatIcon(IconProvider format)
{
    _formatIcon = std::move(format);
    setValue(_value);
}

void Select::setW(double w)
{
    Button::setW(w);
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
