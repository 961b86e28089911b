#pragma once

#include "framework/AssetsLoad.h"

namespace framework {

// Loads and keeps the game's files.
class MiniGameAssets : public AssetsLoad {
public:
    explicit MiniGameAssets(MiniGame& root)
        : game(root)
    {
    }

    MiniGame& game;

    // At the start of the boot: chooses where the files come from, and their size.
    virtual void init();
    void setVersions(const Value& versions);

    // What a game needs at once, before its first screen, and after the log-in.
    virtual Promise<> loadImmediate() { return resolvedWith(); }
    virtual Promise<> loadRequired() { return resolvedWith(); }
    virtual Promise<> loadConnected() { return resolvedWith(); }

    // The texts of a language by their keys.
    Promise<Value> loadLanguage(std::string language);
    // A profile picture of the social network. Who shows it claims it.
    Promise<Ref<Texture>> loadFacebookPicture(std::string fbId, std::string url, unsigned size);

protected:
    // Soon, so that no screen has to wait for it.
    void uploadTexture(const Ref<Bitmap>& bitmap) override;
    // By the window or its screen, to whose size it may still grow.
    virtual std::string getRecommendedDefinition() const;
};

}
