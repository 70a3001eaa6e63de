/*
 * Checks the server under a loading overlay, and says yes only if the connection also stands once
 * the check has returned.
 */
#include "game/store/screens/Connection.h"

#include "game/core/scenes/LoadingManager.h"
#include "game/network/connection/ServerAccessor.h"

Task<bool> Store::AwaitConnection() {
    auto overlay = LoadingManager::ShowLoading(false);
    bool answers = co_await ServerAccessor::CheckConnection();
    overlay->Release();
    co_return answers&& ServerAccessor::connected();
}
