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
    // Sets which files exist, and their versions, from a record of versions by path. Null changes nothing.
    void setVersions(const Value& versions);

    // Load what the game needs at once, before its first screen, and after the log-in. The boot doesn't wait for the
    // first of these.
    virtual Promise<> loadImmediate() { return resolvedWith(); }
    virtual Promise<> loadRequired() { return resolvedWith(); }
    virtual Promise<> loadConnected() { return resolvedWith(); }

    // Loads the texts of a language by their keys.
    Promise<Value> loadLanguage(std::string language);
    // Loads a profile picture from the social network; with an empty `url`, the one of `fbId`. It is cached by `fbId`
    // and `size`, so with another `url` these still give the same picture. `size` doesn't scale it. Views that show the
    // picture claim() it.
    Promise<Ref<Texture>> loadFacebookPicture(std::string fbId, std::string url, unsigned size);

protected:
    // Prepares the picture for drawing, so that no screen has to wait when it first shows the picture.
    void uploadTexture(const Ref<Bitmap>& bitmap) override;
    // Returns "SD" or "HD", for the larger of window and screen, since the window may still grow.
    virtual std::string getRecommendedDefinition() const;

private:
    Promise<Value> loadTexts(const std::string& file);
};

}
