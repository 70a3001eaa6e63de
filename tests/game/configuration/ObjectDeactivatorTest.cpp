/*
 * Checks which builds an ObjectDeactivator leaves its object to, and that it can block a button
 * instead of switching the object off. Ran builds one object per case and runs a frame.
 */
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Frame.h"
#include "engine/ui/Button.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/configuration/ObjectDeactivator.h"
#include "tests/HeardLog.h"

/// The object of a deactivator with these fields, after its first run.
static Object& Ran(const char* fields, bool hasButton = false) {
    Object& object = CreateObject("Gate");
    // Kept inactive until the fields are read, so that the component does not run with its
    // defaults first.
    object.active(false);
    if (hasButton) object.Add<Button>();
    auto& gate = object.Add<ObjectDeactivator>();
    Reader reader(Reader::Manner::Strict, "test");
    reader.ReadFields(&gate, Class::Of(typeid(ObjectDeactivator)).description, Json::parse(fields));
    object.active(true);
    Frame::RunDriven();
    return object;
}

TEST(ObjectDeactivator, LeavesItsObjectToSomeBuilds) {
    // Other tests change these static values, and the cases below hold for this build alone.
    ASSERT_EQ(ApplicationSettings::configuration, Configuration::Production);
    ASSERT_EQ(ApplicationSettings::version, Versions::VersionD);
    EXPECT_TRUE(Ran("{}").active());
    // The number is a set of bits: 9 is 8 + 1 and passes, 1 alone does not, so 8 stands for
    // Production.
    EXPECT_TRUE(Ran(R"({ "m_configurations": 9 })").active());
    EXPECT_FALSE(Ran(R"({ "m_configurations": 1 })").active());
    EXPECT_FALSE(Ran(R"({ "m_version": 1 })").active());

    const Object& button = Ran(R"({ "m_version": 1, "m_threatAsButton": true })", true);
    EXPECT_TRUE(button.active());
    EXPECT_FALSE(button.Get<Button>()->interactable());

    HeardLog log;
    // With no button to block, the object stays active and the lack is logged.
    EXPECT_TRUE(Ran(R"({ "m_version": 1, "m_threatAsButton": true })").active());
    EXPECT_EQ(log.lines, std::vector<std::string>{"Button not found"});
    Scenes::CloseAll();
}
