#pragma once

#include <list>
#include <memory>

#include "engine/graphics/Picture.h"

/// Keeps the textures that live pictures have given back, so that a screen that opens again makes none.
class GameplayToUITexturesStorage : public Asset {
public:
    /// A texture of this storage, which belongs to whoever holds the record.
    struct CachedTexture {
        bool isRenderTexture = false;
        double lastUsingTime = 0;
        std::unique_ptr<Texture> texture;
        std::string name;

        bool IsSuitable(Vector2 size, bool isRenderTexture) const;
    };

    /// Its texture is a `Picture`.
    CachedTexture GetRenderTextureFromCache(Vector2 size) { return Take(size, true); }
    CachedTexture GetTextureFromCache(Vector2 size) { return Take(size, false); }
    /// Leaves the record empty. An empty one is ignored.
    void RemoveToCache(CachedTexture& used);
    /// Makes none: the record is empty when the cache has nothing that fits.
    CachedTexture GetSuitableTextureFromCache(Vector2 size, bool isRenderTexture);
    /// Lets the oldest go until no more are kept than allowed.
    void OptimizeCache();
    void RemoveOldestTexture();
    void ClearCache();

    static std::unique_ptr<Picture> GetTemporaryRenderTexture(Vector2 size, Texture::Filter filterMode);
    static void DestroyCorrect(CachedTexture& cached);

    void OnAuthored() override;

    static void Describe(auto& storage) {
        storage("m_maxCacheSize", &GameplayToUITexturesStorage::m_maxCacheSize);
    }

private:
    CachedTexture Take(Vector2 size, bool isRenderTexture);

    int m_maxCacheSize = 5;
    std::list<CachedTexture> m_cachedTextures;  // the one given back last comes first
    static inline int s_textureId = 0;
};
