#pragma once

#include "core/JSONUtils.h"

#include <memory>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace core {

// Options of a field, combined by `|`.
using FieldOptions = unsigned;
inline constexpr FieldOptions WRITTEN = 1; // toJSON() writes the field
// If the data lacks the field, fromJSON() sets it as for null. A double becomes NaN, whatever its initial value.
inline constexpr FieldOptions RESET_IF_MISSING = 2;

// The table of fields of a Model class.
class Fields {
public:
    class Field;

    Fields(std::initializer_list<Field> own);
    // A field in `own` replaces an inherited one of the same name.
    Fields(const Fields& inherited, std::initializer_list<Field> own);

    // Returns null if there is no such field.
    const Field* find(std::string_view name) const;
    const std::vector<Field>& all() const { return _all; }

private:
    void add(const Field& field);

    std::vector<Field> _all;
    std::unordered_map<std::string_view, std::size_t> _places; // positions in _all by name
};

class Fields::Field {
public:
    template <class T, class M>
        requires(!std::is_function_v<M>)
    Field(const char* fieldName, M T::* member, FieldOptions options = 0)
        : Field(
              fieldName, options,
              [member](Model& model, const Value& value, const ModelProvider& provider) {
                  JSONUtils::setTypedValue(static_cast<T&>(model).*member, value, provider);
              },
              [member](const Model& model) { return JSONUtils::toJSON(static_cast<const T&>(model).*member); })
    {
        nested = JSONUtils::modelsIn(static_cast<const M*>(nullptr));
    }
    // A property with a getter and a setter.
    template <class T, class M, class Given>
    Field(const char* fieldName, M (T::*getter)() const, void (T::*setter)(Given), FieldOptions options = 0)
        : Field(
              fieldName, options,
              [getter, setter](Model& model, const Value& value, const ModelProvider& provider) {
                  T& owner = static_cast<T&>(model);
                  std::decay_t<M> property = (owner.*getter)();
                  JSONUtils::setTypedValue(property, value, provider);
                  (owner.*setter)(std::move(property));
              },
              read(getter))
    {
    }
    // A property that can only be set.
    template <class T, class Given>
    Field(const char* fieldName, void (T::*setter)(Given))
        : Field(fieldName, 0,
              [setter](Model& model, const Value& value, const ModelProvider& provider) {
                  std::decay_t<Given> property {};
                  JSONUtils::setTypedValue(property, value, provider);
                  (static_cast<T&>(model).*setter)(std::move(property));
              },
              {})
    {
    }
    // A property that can only be read.
    template <class T, class M>
        requires(!std::is_void_v<M>)
    Field(const char* fieldName, M (T::*getter)() const, FieldOptions options = 0)
        : Field(fieldName, options, {}, read(getter))
    {
    }

    std::string_view name;
    FieldOptions options;
    Fn<void(Model&, const Value&, const ModelProvider&)> set; // empty if the field can only be read
    Fn<Value(const Model&)> get; // empty if the field can only be set
    const ModelType* nested = nullptr; // class of the models in a member variable; otherwise null

private:
    Field(const char* fieldName, FieldOptions options_, decltype(set) setter, decltype(get) getter)
        : name(fieldName)
        , options(options_)
        , set(std::move(setter))
        , get(std::move(getter))
    {
    }

    template <class T, class M> static auto read(M (T::*getter)() const)
    {
        return [getter](const Model& model) { return JSONUtils::toJSON((static_cast<const T&>(model).*getter)()); };
    }
};

}
