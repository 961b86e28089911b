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

    void setData(Ref<Object> item) override;

private:
    WeakRef<Select> _select;
};

// A button that shows a value and lets one choose another: its click opens the list, which sets the value and tells
// signalChanged.
class Select : public Button {
public:
    using Values = std::vector<Value>;

    Select() = default;
    explicit Select(const SelectSettings& settings);

    const SelectSettings settings;
    Signal<> signalChanged;

    void addOption(Ref<SelectOption> option) { _option = put(std::move(option)); }
    SelectOption* option() const { return _option.get(); }

    // Undefined for none.
    const Value& value() const { return _value; }
    void setValue(Value value);
    // A value that is no longer among them is let go; 0, false and "" stay.
    void setValues(Values values);
    // Asked each time.
    template <std::invocable F> void setValues(F values)
    {
        _values = std::move(values);
        keepIfAmong();
    }
    Values values() const { return _values(); }
    // As the list that it opens takes them.
    InfiniteContainer::Items items() const;

    // An empty text or no texture hides that part of the option.
    using TextOf = Fn<std::string(const Value& value)>;
    const TextOf& formatText() const { return _formatText; }
    void setFormatText(TextOf format);
    using IconOf = Fn<Ref<Texture>(const Value& value)>;
    const IconOf& formatIcon() const { return _formatIcon; }
    void setFormatIcon(IconOf format);

    void setW(double w) override;
    void setH(double h) override;

private:
    void keepIfAmong();

    Ref<SelectOption> _option;
    Value _value;
    Fn<Values()> _values;
    TextOf _formatText;
    IconOf _formatIcon;
};

}
