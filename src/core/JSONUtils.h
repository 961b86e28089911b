#pragma once

#include "core/Model.h"

#include <string>
#include <vector>

namespace core {

// Turns plain data into models, and models into plain data.
class JSONUtils {
public:
    // No model or no data: nothing happens. Returns the model.
    template <class T> static Ref<T> fromJSON(Ref<T> model, const Value& json, const ModelProvider& provider = {})
    {
        if (model && json)
            model->fromJSON(json, provider);
        return model;
    }

    // The items of the data take the place of those in the list; null stays null.
    template <class T>
    static void fromJSONArray(std::vector<T>& list, const Value& json, const ModelProvider& provider = {})
    {
        // Filled aside, for a provider may come back to the same list.
        std::vector<T> filled;
        const Value items = listOf(json);
        for (const Value& item : items.items())
            filled.push_back(itemOf<T>(item, provider));
        list = std::move(filled);
    }

    // How data becomes a field, by the type of the field.
    static void setTypedValue(Value& field, const Value& value, const ModelProvider&) { field = value; }
    // True for true and "true" only.
    static void setTypedValue(bool& field, const Value& value, const ModelProvider&);
    // The whole number that the value starts with, wrapped to 32 bits; 0 without one.
    static void setTypedValue(std::int32_t& field, const Value& value, const ModelProvider&);
    static void setTypedValue(std::uint32_t& field, const Value& value, const ModelProvider&);
    // The number that the value starts with, NaN without one.
    static void setTypedValue(double& field, const Value& value, const ModelProvider&);
    static void setTypedValue(std::string& field, const Value& value, const ModelProvider&);
    // A provider is asked for null, too. Without one the model that stands there is filled, or a new one.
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

    // The class of the models in a field of that type, also of a list; null where it holds none.
    static const ModelType* modelsIn(const void* /*field*/) { return nullptr; }
    template <class T> static const ModelType* modelsIn(const Ref<T>* /*field*/) { return &ModelType::of<T>(); }
    template <class T> static const ModelType* modelsIn(const std::vector<T>* /*field*/)
    {
        return modelsIn(static_cast<const T*>(nullptr));
    }

    static Value toJSON(const Value& value) { return value; }
    static Value toJSON(const Ref<Model>& model) { return model ? model->toJSON() : nullptr; }
    template <class T> static Value toJSON(const std::vector<T>& list)
    {
        Value written = Value::list();
        for (const T& item : list)
            written.push(toJSON(item));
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
    // A list as it is; of a record what it holds under 0, 1 and so on, up to the first gap.
    static Value listOf(const Value& value);
};

}
