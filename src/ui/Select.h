#pragma once

#include "ui/InfiniteContainerItemButton.h"
#include "ui/SelectSettings.h"

namespace ui {

class Select;

// Shows one value of a select: in the select itself, and as a row of the list that it opens.
class SelectOption : public InfiniteContainerItemButton {
public:
    explicit SelectOption(Select& select);
    SelectOption(Select& select, const ButtonSettings& settings);

    void setData(Ref<Object> value) override;

private:
    WeakRef<Select> _select;
};

// A button that shows a value and lets one choose another: its click opens the list, which sets the value and tells
// signalChanged.
class Select : public Button {
public:
    using Values = InfiniteContainer::Items;

    Select() = default;
    explicit Select(const SelectSettings& settings);

    const SelectSettings settings;
    Signal<> signalChanged;

    void addOption(Ref<SelectOption> option);
    SelectOption* option() const { return _option.get(); }

    const Ref<Object>& value() const { return _value; }
    void setValue(Ref<Object> value);
    // A value that is no longer among them is let go; 0, false and "" stay.
    void setValues(Values values);
    // Asked each time.
    template <std::invocable F> void setValues(F values)
    {
        _values = std::move(values);
        keepIfAmong();
    }
    Values values() const { return _values(); }

    // An empty text or no texture hides that part of the option.
    const LabelProvider& formatText() const { return _formatText; }
    void setFormatText(LabelProvider format);
    using IconProvider = Fn<Ref<Texture>(const Ref<Object>& value)>;
    const IconProvider& formatIcon() const { return _formatIcon; }
    void setFormatIcon(IconProvider format);

    void setW(double w) override;
    void setH(double h) override;

private:
    void keepIfAmong();

    Ref<SelectOption> _option;
    Ref<Object> _value;
    Fn<Values()> _values;
    LabelProvider _formatText;
    IconProvider _formatIcon;
};

}
