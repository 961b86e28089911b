#include "core/JSONUtils.h"

#include "core/Log.h"
#include "runtime/Numbers.h"

namespace core {

void JSONUtils::setTypedValue(bool& field, const Value& value, const ModelProvider&)
{
    field = value.flag() || value.text() == "true";
}

void JSONUtils::setTypedValue(std::int32_t& field, const Value& value, const ModelProvider&)
{
    field = value.isNumber() ? toInt(value.number()) : parseInt(value.toText());
}

void JSONUtils::setTypedValue(std::uint32_t& field, const Value& value, const ModelProvider& provider)
{
    std::int32_t number = 0;
    setTypedValue(number, value, provider);
    field = std::uint32_t(number);
}

void JSONUtils::setTypedValue(double& field, const Value& value, const ModelProvider&)
{
    field = value.isNumber() ? value.number() : parseFloat(value.toText());
}

void JSONUtils::setTypedValue(std::string& field, const Value& value, const ModelProvider&)
{
    field = value.isNothing() ? std::string() : value.toText();
}

Ref<Model> JSONUtils::nested(
    const ModelType& type, const Value& value, Ref<Model> current, const ModelProvider& provider)
{
    if (provider)
        return provider(type, value, std::move(current));
    if (!value)
        return current;
    return fromJSON(current ? std::move(current) : type.create(), value);
}

Value JSONUtils::listOf(const Value& value)
{
    if (value.isList())
        return value;
    Value list = Value::list();
    if (value.isRecord())
        for (std::size_t i = 0; value.has(std::to_string(i)); ++i)
            list.push(value[std::to_string(i)]);
    else if (!value.isNothing())
        log<JSONUtils>().warn("listOf: not a list:", value);
    return list;
}

}
