#pragma once

#include "core/JSONUtils.h"

#include <memory>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace core {

// What else becomes of a field; both are `WRITTEN | WHILE_TOLD`.
using Uses = unsigned;
inline constexpr Uses WRITTEN = 1; // the server or a local copy gets it, too
inline constexpr Uses WHILE_TOLD = 2; // it ends when data leaves it out: for records that always come whole

// The fields of a class of models; see Model.
class Fields {
public:
    class Field;

    Fields(std::initializer_list<Field> own);
    // A field of the same name takes the place of the inherited one.
    Fields(const Fields& inherited, std::initializer_list<Field> own);

    const Field* find(std::string_view name) const;
    const std::vector<Field>& all() const { return _all; }

private:
    void add(const Field& field);

    std::vector<Field> _all;
    std::unordered_map<std::string_view, std::size_t> _places;
};

class Fields::Field {
public:
    template <class T, class M>
        requires(!std::is_function_v<M>)
    Field(const char* fieldName, M T::* member, Uses uses = 0)
        : Field(
              fieldName, uses,
              [member](Model& model, const Value& value, const ModelProvider& provider) {
                  JSONUtils::setTypedValue(static_cast<T&>(model).*member, value, provider);
              },
              [member](const Model& model) { return JSONUtils::toJSON(static_cast<const T&>(model).*member); })
    {
        nested = JSONUtils::modelsIn(static_cast<const M*>(nullptr));
    }
    // A property that does something when it is set.
    template <class T, class M, class Given>
    Field(const char* fieldName, M (T::*getter)() const, void (T::*setter)(Given), Uses uses = 0)
        : Field(
              fieldName, uses,
              [getter, setter](Model& model, const Value& value, const ModelProvider& provider) {
                  T& owner = static_cast<T&>(model);
                  std::decay_t<M> property = (owner.*getter)();
                  JSONUtils::setTypedValue(property, value, provider);
                  (owner.*setter)(std::move(property));
              },
              read(getter))
    {
    }
    // Only set.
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
    // Only read.
    template <class T, class M>
        requires(!std::is_void_v<M>)
    Field(const char* fieldName, M (T::*getter)() const, Uses uses = 0)
        : Field(fieldName, uses, {}, read(getter))
    {
    }

    std::string_view name;
    Uses uses;
    Fn<void(Model&, const Value&, const ModelProvider&)> set; // either may be missing
    Fn<Value(const Model&)> get;
    const ModelType* nested = nullptr; // of the models that a member holds

private:
    Field(const char* fieldName, Uses uses_, decltype(set) setter, decltype(get) getter)
        : name(fieldName)
        , uses(uses_)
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
