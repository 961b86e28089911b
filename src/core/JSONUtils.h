#pragma once

#include "core/Model.h"
#include "core/ObjectUtils.h"
#include "runtime/Geometry.h"

#include <map>
#include <string>
#include <vector>

namespace core {

// Turns plain data into models, and models into plain data.
class JSONUtils {
public:
    // Fills the model from the data and returns it. Does nothing if either is missing.
    template <class T> static Ref<T> fromJSON(Ref<T> model, const Value& json, const ModelProvider& provider = {})
    {
        if (model && json)
            model->fromJSON(json, provider);
        return model;
    }

    // Replaces the items of the list by those of the data; missing data empties it. Without a provider, all models are
    // new. In a list of models, null items stay null.
    template <class T>
    static void fromJSONArray(std::vector<T>& list, const Value& json, const ModelProvider& provider = {})
    {
        // A provider may access the same list, so the new items are gathered separately.
        std::vector<T> filled;
        const Value items = listOf(json);
        for (const Value& item : items.items())
            filled.push_back(itemOf<T>(item, provider));
        list = std::move(filled);
    }
    // Likewise replaces the items of a map by those of a record. The items of a list get their positions as keys.
    template <class T>
    static void fromJSONArray(std::map<std::string, T>& map, const Value& json, const ModelProvider& provider = {})
    {
        std::map<std::string, T> filled;
        const Value items = ObjectUtils::extend(Value::record(), json);
        for (const auto& [key, item] : items.entries())
            filled[key] = itemOf<T>(item, provider);
        map = std::move(filled);
    }

    // Sets a field from data, converted to the type of the field.
    static void setTypedValue(Value& field, const Value& value, const ModelProvider&) { field = value; }
    // True for true and "true" only.
    static void setTypedValue(bool& field, const Value& value, const ModelProvider&);
    // Takes the whole number at the start of the value, wrapped to 32 bits, or 0 if there is none.
    static void setTypedValue(std::int32_t& field, const Value& value, const ModelProvider&);
    static void setTypedValue(std::uint32_t& field, const Value& value, const ModelProvider&);
    // Takes the number at the start of the value, or NaN if there is none.
    static void setTypedValue(double& field, const Value& value, const ModelProvider&);
    // Takes the value as text; null and undefined give an empty one.
    static void setTypedValue(std::string& field, const Value& value, const ModelProvider&);
    // Takes the model that the provider returns, which is asked for null values, too. Without a provider, fills the
    // present model, or a new one, and a null value changes nothing.
    template <class T> static void setTypedValue(Ref<T>& field, const Value& value, const ModelProvider& provider)
    {
        const Ref<Model> model = nested(ModelType::of<T>(), value, field, provider);
        field = model ? &dynamic_cast<T&>(*model) : nullptr;
    }
    template <class T>
    static void setTypedValue(std::vector<T>& field, const Value& value, const ModelProvider& provider)
    {
        fromJSONArray(field, value, provider);
    }
    template <class T>
    static void setTypedValue(std::map<std::string, T>& field, const Value& value, const ModelProvider& provider)
    {
        fromJSONArray(field, value, provider);
    }

    // Returns the class of the models in a field, list or map of this type, or null if it holds no models.
    static const ModelType* modelsIn(const void* /*field*/) { return nullptr; }
    template <class T> static const ModelType* modelsIn(const Ref<T>* /*field*/) { return &ModelType::of<T>(); }
    template <class T> static const ModelType* modelsIn(const std::vector<T>* /*field*/)
    {
        return modelsIn(static_cast<const T*>(nullptr));
    }
    template <class T> static const ModelType* modelsIn(const std::map<std::string, T>* /*field*/)
    {
        return modelsIn(static_cast<const T*>(nullptr));
    }

    static Value toJSON(const Value& value) { return value; }
    static Value toJSON(const Ref<Model>& model) { return model ? model->toJSON() : nullptr; }
    static Value toJSON(const Point& point) { return { { "x", point.x }, { "y", point.y } }; }
    static Value toJSON(const Rectangle& area)
    {
        return { { "x", area.x }, { "y", area.y }, { "width", area.width }, { "height", area.height } };
    }
    template <class T> static Value toJSON(const std::vector<T>& list)
    {
        Value written = Value::list();
        for (const T& item : list)
            written.push(toJSON(item));
        return written;
    }
    template <class T> static Value toJSON(const std::map<std::string, T>& map)
    {
        Value written = Value::record();
        for (const auto& [key, item] : map)
            written.set(key, toJSON(item));
        return written;
    }

private:
    template <class T> static T itemOf(const Value& value, const ModelProvider& provider)
    {
        T item {};
        if constexpr (std::is_convertible_v<T, Ref<Model>>)
            if (value.isNothing())
                return item;
        setTypedValue(item, value, provider);
        return item;
    }

    static Ref<Model> nested(const ModelType& type, const Value& value, Ref<Model> current, const ModelProvider&);
    // Returns a list unchanged. For a record, returns its values under the keys 0, 1 and so on, up to the first gap.
    // Anything else gives an empty list.
    static Value listOf(const Value& value);
};

}
