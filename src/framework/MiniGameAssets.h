#pragma once

#include "framework/AssetsLoad.h"

namespace framework {

// Loads and caches the game's files.
class MiniGameAssets : public AssetsLoad {
public:
    explicit MiniGameAssets(MiniGame& root)
        : game(root)
    {
    }

    MiniGame& game;

    // Called at the start of the boot: sets the folder and the definition.
    virtual void init();
    void setVersions(const Value& versions);

    // Assets that the game needs at once, before its first screen, and after the log-in.
    virtual Promise<> loadImmediate() { return resolvedWith(); }
    virtual Promise<> loadRequired() { return resolvedWith(); }
    virtual Promise<> loadConnected() { return resolvedWith(); }

    // Loads the texts of a language by their keys.
    Promise<Value> loadLanguage(std::string language);
    // Loads a profile picture from the social network; with an empty `url`, the one of `fbId`. `size` doesn't scale it,
    // but only keeps pictures for different sizes apart in the cache. Views that show the picture claim() it.
    Promise<Ref<Texture>> loadFacebookPicture(std::string fbId, std::string url, unsigned size);

protected:
    // Prepares the picture for drawing, so that no screen has to wait when it first shows the picture.
    void uploadTexture(const Ref<Bitmap>& bitmap) override;
    // Chooses the definition for the larger of window and screen, since the window may still grow.
    virtual std::string getRecommendedDefinition() const;
};

}
