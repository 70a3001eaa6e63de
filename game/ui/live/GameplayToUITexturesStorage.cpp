/*
 * Lends out textures of a wanted size and kind, reusing one that was given back when it fits and
 * making a new one otherwise. Each texture has one owner: it moves out of the list when taken, and
 * back to the front through RemoveToCache. The list is then trimmed from its back end to
 * m_maxCacheSize; textures lent out don't count.
 */
#include "game/ui/live/GameplayToUITexturesStorage.h"

#include "engine/base/Log.h"
#include "engine/time/Clock.h"

static const KnownAsset<GameplayToUITexturesStorage> known("GameplayToUITexturesStorage");

using CachedTexture = GameplayToUITexturesStorage::CachedTexture;

bool CachedTexture::IsSuitable(Vector2 size, bool isRenderTexture) const {
    // Sizes must match exactly, and an empty record never suits.
    return texture && this->isRenderTexture == isRenderTexture && texture->size() == size;
}

void GameplayToUITexturesStorage::OnAuthored() {
    // With a negative limit the loop in OptimizeCache would never end, since an empty list still
    // has more than -1 entries.
    m_maxCacheSize = std::max(m_maxCacheSize, 0);
    ClearCache();
}

CachedTexture GameplayToUITexturesStorage::Take(Vector2 size, bool isRenderTexture) {
    CachedTexture taken = GetSuitableTextureFromCache(size, isRenderTexture);
    if (taken.texture) return taken;
    // The cast drops fractions: a wish of 32.5 would make a texture of 32, which IsSuitable then
    // refuses. Callers pass whole numbers.
    int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
    taken.isRenderTexture = isRenderTexture;
    taken.texture =
        isRenderTexture ? std::make_unique<Picture>(width, height) : std::make_unique<Texture>(width, height);
    taken.name =
        Format(isRenderTexture ? "GameplayToUiRenderTexture_{0}x{1}_{2}" : "GameplayToUiTexture_{0}x{1}_{2}",
               width, height, s_textureId++);
    Log::In("UI").Info("Created texture {0}", taken.name);
    return taken;
}

CachedTexture GameplayToUITexturesStorage::GetSuitableTextureFromCache(Vector2 size, bool isRenderTexture) {
    auto found = std::ranges::find_if(m_cachedTextures,
                                      [&](auto& one) { return one.IsSuitable(size, isRenderTexture); });
    if (found == m_cachedTextures.end()) return {};
    // Moved out before the erase, which would otherwise destroy the texture with its record.
    CachedTexture suitable = std::move(*found);
    m_cachedTextures.erase(found);
    return suitable;
}

void GameplayToUITexturesStorage::RemoveToCache(CachedTexture& used) {
    if (!used.texture) return;
    used.lastUsingTime = Clock::realTime();
    // Adding at the front keeps the list in order of return, so the oldest is at the back. The
    // move empties the caller's record. With a limit of 5 a sixth texture pushes out the last one;
    // with 0 the texture is destroyed at once.
    m_cachedTextures.push_front(std::move(used));
    OptimizeCache();
}

void GameplayToUITexturesStorage::OptimizeCache() {
    while (std::ssize(m_cachedTextures) > m_maxCacheSize) RemoveOldestTexture();
}

void GameplayToUITexturesStorage::RemoveOldestTexture() {
    if (m_cachedTextures.empty()) return;
    DestroyCorrect(m_cachedTextures.back());
    m_cachedTextures.pop_back();
}

void GameplayToUITexturesStorage::ClearCache() {
    while (!m_cachedTextures.empty()) RemoveOldestTexture();
    // The counter is shared by all storages and serves only to number the names.
    s_textureId = 0;
}

std::unique_ptr<Picture> GameplayToUITexturesStorage::GetTemporaryRenderTexture(Vector2 size,
                                                                                Texture::Filter filterMode) {
    // Never enters the cache: the caller owns it, and it ends with the caller's pointer.
    auto picture = std::make_unique<Picture>(static_cast<int>(size.x), static_cast<int>(size.y));
    picture->filter(filterMode);
    return picture;
}

void GameplayToUITexturesStorage::DestroyCorrect(CachedTexture& cached) {
    if (!cached.texture) return;
    Log::In("UI").Info("Removed texture {0}", cached.name);
    cached.texture = nullptr;
}
