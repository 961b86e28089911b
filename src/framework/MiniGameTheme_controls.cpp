#include "framework/MiniGameTheme.h"

namespace framework {

Ref<Button> MiniGameTheme::createButton(std::string text, const Ref<Texture>& icon)
{
    return make<Button>(buttonSettings, std::move(text), icon);
}
Ref<Button> MiniGameTheme::createButtonMain(std::string text, const Ref<Texture>& icon)
{
    return make<Button>(buttonSettingsMain, std::move(text), icon);
}
Ref<Button> MiniGameTheme::createButtonCancel(std::string text, const Ref<Texture>& icon)
{
    return make<Button>(buttonSettingsCancel, std::move(text), icon);
}

Ref<Button> MiniGameTheme::createButtonClose()
{
    const auto button = createButtonCancel("X");
    button->resize(40, 40);
    return button;
}

TextSettings MiniGameTheme::createTextDefaultSettings() const
{
    TextSettings settings;
    settings.color = 0;
    settings.size = 20;
    settings.width = 200;
    settings.height = 30;
    return settings;
}

Ref<Text> MiniGameTheme::createText(const TextSettings& settings)
{
    const auto text = make<Text>(textSettingsDefault.width, textSettingsDefault.height);
    text->setSettings(settings);
    return text;
}

}
