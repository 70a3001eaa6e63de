#pragma once

#include <string>

#include "engine/time/Task.h"
#include "game/debug/driver/TestContext.h"

class Object;
struct AnalyticsEventSent;

/// How the game's own suites act on it: by the names of active objects, as `FindObject` knows them. Whatever
/// doesn't come within six seconds of game time fails the case.
class Session {
public:
    static constexpr float TIMEOUT = 5;

    /// Clicks its button, also when that is covered or switched off.
    static Task<> tapElement(std::string elementName);
    /// Pointer enter, down and up, for what acts while it is held. Nothing happens when it isn't there.
    static void pressElement(const std::string& elementName);
    static bool elementExist(const std::string& elementName);
    /// A loaded scene of that name counts too.
    static Task<> waitUntilElementExist(std::string elementName);
    static Task<> waitUntilSceneLoaded(std::string sceneName);
    /// Until it is the active scene or, if no scene has that name, an active object.
    static Task<> waitUntilArrived(std::string screenName);

    /// Throws when it isn't there.
    static Object& getElement(const std::string& elementName);
    static std::string getElementValue(const std::string& elementName);
    static void enterValueInField(const std::string& nameOfField, const std::string& value);

    /// Anew, when it is open already.
    static Task<> LoadScene(std::string sceneName);
    static void Log(const std::string& message);
    static void clearDB();

    // Hooks for device farms, which this build doesn't serve
    static const AnalyticsEventSent* GetAnalyticsEventSent(const std::string& eventName);
    static Task<> GetAnalyticsEventSent();
    static void swipeFromElementToElement(const std::string& fromElementName,
                                          const std::string& toElementName) {}
    static void saveScreenShotToFile(const std::string& filename) {}
    static void startVideoRecord(const std::string& fileName) {}
    static void stopVideoRecord() {}
    static void showStatusBar() {}
    static void hideStatusBar() {}
};
