/*
 * Drives the running game for test cases: finds objects by name, taps or presses them, reads and
 * fills texts, and waits for elements and scenes. The waiting methods share one polling loop that
 * looks once a second and fails the case with a "not found" message when time runs out. The direct
 * ones look once; most of them go through `getElement`, which throws if the object isn't there.
 */
#include "game/debug/driver/Session.h"

#include "engine/base/Log.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "game/core/scenes/SceneLoader.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/player/Player.h"

namespace {

std::string Missing(const char* kind, const std::string& name) {
    return Format("<AUTOTEST> {0} with name {1} not found", kind, name);
}

/// Seven looks, a second apart.
Task<> Await(std::function<bool()> isThere, std::string waiting, std::string missing,
             std::string again = {}) {
    // The look comes before the log line and the wait, so what is already there costs neither. The
    // limit is tested only after a failed look, so the last wait is still followed by one.
    for (float elapsed = 0; !isThere(); ++elapsed) {
        Session::Log(waiting);
        Assert::True(elapsed <= Session::TIMEOUT, missing);
        if (!again.empty()) Session::Log(again);
        co_await CaseWait::Seconds(1);
    }
}

}  // namespace

Task<> Session::tapElement(std::string elementName) {
    // The lambda may refer to `elementName` because the name is a by-value parameter and lives in
    // this coroutine, which stays suspended until the wait is over.
    co_await Await([&] { return elementExist(elementName); }, "Looking for: " + elementName,
                   Missing("Element", elementName));
    Log("Tap to element: " + elementName);
    // The button must be on the named object itself; one on a child doesn't count.
    auto* button = getElement(elementName).Get<Button>();
    if (!button) throw std::runtime_error(elementName + " is no button");
    button->click();
}

// Sends the pointer events of a real press in their order: enter, down, up. Unlike `tapElement` it
// needs no button, doesn't wait, and does nothing if the object isn't found.
void Session::pressElement(const std::string& elementName) {
    Ref<Object> element = FindObject(elementName);
    Pointer pointer{.target = element};
    if (element) Send(*element, pointer, &PointerHover::OnPointerEnter);
    // Checked anew before each event, since the handler of the one before may have destroyed the
    // object.
    if (element) Send(*element, pointer, &PointerDown::OnPointerDown);
    if (element) Send(*element, pointer, &PointerUp::OnPointerUp);
}

bool Session::elementExist(const std::string& elementName) {
    return FindObject(elementName);
}

Task<> Session::waitUntilElementExist(std::string elementName) {
    // A scene's name is accepted as well as an object's.
    co_await Await([&] { return elementExist(elementName) || ScenesManager::IsOpen(elementName); },
                   "Waiting for exist " + elementName, Missing("Element", elementName));
}

Task<> Session::waitUntilSceneLoaded(std::string sceneName) {
    co_await Await([&] { return ScenesManager::IsOpen(sceneName); }, "Waiting for load " + sceneName,
                   Missing("Scene", sceneName), "Waiting for loading scene " + sceneName);
}

// For a scene it isn't enough to be open: it must be the active one. Any other name counts as
// arrived when an object of that name is found.
Task<> Session::waitUntilArrived(std::string screenName) {
    bool isScene = k::Scenes::IndexOf(screenName) >= 0;
    auto hasArrived = [&] {
        // There may be no active scene at the moment, so this is tested before its name is read.
        return isScene ? Scenes::active() && Scenes::active()->name() == screenName
                       : elementExist(screenName);
    };
    co_await Await(hasArrived, "Waiting to arrive at " + screenName, Missing("Screen", screenName));
}

Object& Session::getElement(const std::string& elementName) {
    Object* element = FindObject(elementName);
    if (!element) throw std::runtime_error("there is no object " + elementName);
    return *element;
}

std::string Session::getElementValue(const std::string& elementName) {
    Object& element = getElement(elementName);
    std::string value;
    if (auto* label = element.GetBelow<Label>()) value = label->text();
    // Read after the label, so the field's text wins if both are found. With neither, the value
    // stays empty.
    if (auto* field = element.GetBelow<InputField>()) value = field->text();
    Log("Get value of element: " + elementName);
    return value;
}

void Session::enterValueInField(const std::string& nameOfField, const std::string& value) {
    auto* field = getElement(nameOfField).Get<InputField>();
    if (!field) throw std::runtime_error(nameOfField + " is no input field");
    field->text(value);
}

Task<> Session::LoadScene(std::string sceneName) {
    Log("Load scene : " + sceneName);
    Scenes::MakePersistent(CreateObject("temporaryLoader"));
    // Shared with the callback, so the flag stays valid even if the loader calls back after this
    // coroutine is gone.
    auto isLoaded = std::make_shared<bool>(false);
    SceneLoader::instance().LoadScene(sceneName, [isLoaded] { *isLoaded = true; });
    co_await CaseWait([isLoaded] { return *isLoaded; });
}

void Session::Log(const std::string& message) {
    ::Log::In("LogTags.Autotest").Info("<AUTOTEST> {0}", message);
}

void Session::clearDB() {
    Player::ResetProfile();
}

const AnalyticsEventSent* Session::GetAnalyticsEventSent(const std::string& eventName) {
    Log("Get Event : " + eventName);
    return nullptr;
}

Task<> Session::GetAnalyticsEventSent() {
    co_await CaseWait::Frame();
}
