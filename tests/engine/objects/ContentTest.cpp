/*
 * Reads templates and scenes from JSON, copies them and writes them back. The components declared
 * here cover the kinds of fields that content can hold: numbers, enums, lists, maps, optional
 * values, references, events and properties. Their Describe methods name the fields, and the Known
 * constants register the components under the names used in the JSON. The tests then follow values
 * and references through loading and copying, and check the messages for content that is wrong.
 */
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "engine/objects/Asset.h"
#include "engine/objects/Known.h"
#include "engine/objects/TreeReader.h"
#include "tests/HeardLog.h"
#include "tests/WorldTest.h"
#include "tests/Written.h"

namespace {

// No component and not registered as Known. Its own Describe is enough for it to be read as an
// element of a list.
struct Bulb {
    int watts = 0;
    std::string maker;

    static void Describe(auto& bulb) {
        bulb("watts", &Bulb::watts);
        bulb("maker", &Bulb::maker);
    }
};

class Lamp : public Component {
public:
    enum class Mode { Steady, Blinking };

    float glow() const { return m_glow; }
    void glow(float value) { m_glow = value; }
    void Dim(float by) { brightness -= by; }
    void Toggle() { isLit = !isLit; }

    static void Describe(auto& lamp) {
        lamp("brightness", &Lamp::brightness);
        lamp("color", &Lamp::color);
        lamp("mode", &Lamp::mode);
        lamp("serial", &Lamp::serial);
        lamp("bulbs", &Lamp::bulbs);
        lamp("aim", &Lamp::aim);
        lamp("counts", &Lamp::counts);
        lamp("next", &Lamp::next);
        lamp("spare", &Lamp::spare);
        lamp("switched", &Lamp::switched);
        // Two overloads make a property: the getter is used for writing content and the setter for
        // reading it, so the private field itself is not named.
        lamp("glow", &Lamp::glow, &Lamp::glow);
        lamp("Dim", &Lamp::Dim);
        // Methods are described so that an event in the content can call them by name.
        lamp("Toggle", &Lamp::Toggle);
    }

    float brightness = 1;
    Color color;
    Mode mode = Mode::Steady;
    int64_t serial = 0;
    std::vector<Bulb> bulbs;
    std::optional<Vector2> aim;
    std::map<std::string, int> counts;
    Ref<Lamp> next;
    Ref<Object> spare;
    Event<> switched;
    bool isLit = false;  // not described, so copies begin with the initial value

private:
    float m_glow = 0;
};
const Known<Lamp> lamp("Lamp");

class Street : public Component {
public:
    struct Corner {
        Ref<Lamp> lamp;
        // Needed differs from a plain field: leaving it empty is an error, also inside the
        // elements of a list.
        static void Describe(auto& corner) { corner.Needed("lamp", &Corner::lamp); }
    };
    Ref<Lamp> first;
    std::vector<Corner> corners;

    static void Describe(auto& street) {
        street.Needed("first", &Street::first);
        street("corners", &Street::corners);
    }
};
const Known<Street> street("Street");

class ContentTest : public WorldTest {
protected:
    // Writes the roots into one "objects" list, the form that ReadScene takes. Inside the fixture
    // this name hides the global Written from the test helpers.
    static std::string Written(std::span<Object* const> roots) {
        Json json;
        Writer writer(Writer::Manner::Content);
        for (Object* root : roots) {
            Json own;
            TreeReader::Write(*root, own, writer);
            json["objects"].push_back(own);
        }
        return json.dump(1);
    }
    // The reader's name "again" opens the messages of the errors it throws. The roots read here
    // are deleted once they have been written, so they don't pile up between calls.
    static std::string ReadAndWritten(const std::string& text) {
        auto roots = TreeReader("again").ReadScene(Scenes::Make("Again"), Json::parse(text));
        std::string again = Written(roots);
        for (Object* root : roots) delete root;
        return again;
    }
};

TEST_F(ContentTest, ATemplateIsReadWithAllItsFields) {
    Lamp& post = Copy(*Load<Lamp>("lamps/post"));
    EXPECT_EQ(post.object().name(), "Post(Clone)");
    EXPECT_EQ(post.object().localPosition(), Vector3(1, 2, 3));
    EXPECT_EQ(post.color, (Color{1, 128 / 255.0f, 0, 1}));
    EXPECT_EQ(post.mode, Lamp::Mode::Blinking);
    // This is 2^53 + 1, the first whole number that a double can't hold. It would come out as
    // ...992 if the value passed through one.
    EXPECT_EQ(post.serial, 9007199254740993);
    ASSERT_EQ(post.bulbs.size(), 2u);
    EXPECT_EQ(post.bulbs[0].maker, "Ada");
    EXPECT_EQ(post.bulbs[1].watts, 60);
    EXPECT_EQ(post.aim, (Vector2{1, -2}));
    EXPECT_EQ(post.counts["moths"], 7);

    // References lead to the copy's own parts, calls too.
    Lamp& arm = *post.object().Child("Arm")->Get<Lamp>();
    EXPECT_EQ(post.next.get(), &arm);
    EXPECT_EQ(arm.next.get(), &post);
    EXPECT_EQ(arm.glow(), 3);
    // The shade is a template of its own and no part of the post, so the copy keeps pointing to
    // the template.
    EXPECT_EQ(post.spare, Load<Object>("lamps/shade"));
    // The event was set up in the content, and its calls reach the copy's arm. The check on the
    // template's arm below shows that they don't reach the original.
    post.switched();
    EXPECT_EQ(arm.brightness, 0.5f);
    EXPECT_TRUE(arm.isLit);
    EXPECT_FALSE(Load<Lamp>("lamps/post")->next->isLit);

    // A living object is copied as it is now; what lies outside stays.
    arm.next = &post;
    arm.brightness = 9;
    Lamp& second = Copy(arm);
    EXPECT_EQ(second.next.get(), &post);
    EXPECT_EQ(second.brightness, 9);
    // The arm was lit by the event above, but a field that isn't described is not carried over.
    EXPECT_FALSE(second.isLit);
}

TEST_F(ContentTest, ATemplateStartsFromAnotherAndChangesIt) {
    Ref<Object> tall = Load<Object>("lamps/tall");
    auto lamps = tall->GetAll<Lamp>();
    ASSERT_EQ(lamps.size(), 2u);
    EXPECT_EQ(lamps[0]->brightness, 4);
    EXPECT_EQ(lamps[0]->mode, Lamp::Mode::Blinking);
    // A derived template can also empty what it inherits, here the handlers of an event.
    EXPECT_FALSE(lamps[0]->switched.hasHandlers());
    EXPECT_EQ(lamps[1]->brightness, 5);
    EXPECT_TRUE(tall->Child("Arm/Shade")->active());
    EXPECT_EQ(tall->Child("Foot"), nullptr);
    EXPECT_NE(tall->Child("Flag"), nullptr);
    // Changes made by the derived template must not leak back into the one it starts from: the
    // shade is on in one and still off in the other.
    EXPECT_FALSE(Load<Object>("lamps/post")->Child("Arm/Shade")->active());
    // Loading a template twice gives the same object. A name without a template gives an empty
    // reference and no exception.
    EXPECT_EQ(Load<Object>("lamps/tall"), tall);
    EXPECT_FALSE(Load<Object>("lamps/none"));
}

TEST_F(ContentTest, ShortFieldsFillTheInsideOfATemplate) {
    // The short fields stand for fields of inner parts. One "light" reaches both lamps, while
    // "hasRight": false switches the right part off but leaves it in place, so the reference to it
    // still resolves.
    Object& gate = ::Written(R"({ "template": "lamps/gate", "light": 4, "next": "Right", "hasRight": false,
                                  "parts": { "Left": { "color": "gold 50%" } } })");
    Lamp& left = *gate.Child("Left")->Get<Lamp>();
    Lamp& right = *gate.Child("Right")->Get<Lamp>();
    EXPECT_EQ(left.brightness, 4);
    EXPECT_EQ(right.brightness, 4);
    EXPECT_EQ(left.next.get(), &right);
    EXPECT_FALSE(right.object().active());
    // Half of 255 is 127.5, rounded to 128, which is 80 in hexadecimal.
    EXPECT_EQ(left.color.Text(), "#ffc93c80");
}

TEST_F(ContentTest, ASceneWrittenAndReadAgainGivesTheSameText) {
    auto loading = Scenes::Load("Street");
    Frame::RunDriven(2);
    ASSERT_FALSE(loading->hasFailed()) << loading->failure();
    EXPECT_EQ(FindObject("First")->Get<Lamp>()->next->object().path(), "/Second/Arm");
    std::string text = Written(Scenes::Find("Street")->roots());
    EXPECT_EQ(ReadAndWritten(text), text);
    EXPECT_THAT(text, testing::HasSubstr("9007199254740993"));
    // The float nearest to 0.1 would show as 0.10000000149011612 if it were written as a double.
    // The writer has to give the short form that reads back as the same float.
    EXPECT_THAT(text, testing::HasSubstr("\"brightness\": 0.1,"));
}

TEST_F(ContentTest, WhatIsWrongIsToldWithItsPlaceAndTheRightSpelling) {
    // Pairs of content and the whole expected message. A message starts with the reader's name,
    // then the path of the object, then component and field, with list elements counted from 0. An
    // object without a name shows as a bare slash, and one that starts from a template goes by the
    // template's name until it has its own.
    const std::pair<const char*, const char*> table[] = {
        {R"({ "nmae": "A" })", R"(t: /.nmae: an object has no "nmae"; is "name" meant?)"},
        {R"({ "Lmap": {} })", R"(t: /.Lmap: there is no component "Lmap"; is "Lamp" meant?)"},
        {R"({ "name": "A", "Lamp": { "colour": "red" } })",
         R"(t: /A.Lamp.colour: there is no such field; is "color" meant?)"},
        {R"({ "Lamp": { "bulbs": [ {}, { "wats": 4 } ] } })",
         R"(t: /.Lamp.bulbs[1].wats: there is no such field; is "watts" meant?)"},
        {R"({ "Lamp": { "brightness": "4" } })", R"(t: /.Lamp.brightness: expected a number, found "4")"},
        {R"({ "Lamp": { "mode": "Bliking" } })", R"(t: /.Lamp.mode: "Bliking" is none of Steady, Blinking)"},
        {R"({ "name": "A", "Lamp": { "switched": "/.Togle" } })",
         R"(t: /A.Lamp.switched: nothing at /A has a method "Togle"; is "Toggle" meant?)"},
        {R"({ "name": "A", "Lamp": { "next": "B" } })",
         R"(t: /A.Lamp.next: there is no object "B" seen from /A)"},
        {R"({ "template": "lamps/pots" })", R"(t: template: there is no template "lamps/pots")"},
        {R"({ "template": "lamps/post", "parts": { "Amr": null } })",
         R"(t: /Post.parts.Amr: the template has no such part)"},
        {R"({ "template": "lamps/gate", "name": "A", "ligth": 1 })",
         R"(t: /A.ligth: an object has no "ligth"; is "light" meant?)"},
        {R"({ "template": "lamps/gate", "name": "A", "parts": { "Right": null }, "light": 1 })",
         R"(t: /A.light: its part "Right" has been left out)"},
        {R"({ "fields": { "on": "Bulb.active" } })",
         R"(t: /.fields.on: "Bulb.active" leads to no field of a part)"},
    };
    for (auto& [text, problem] : table) {
        // Each case gets a fresh root, which is freed even when reading stops halfway with an
        // exception.
        std::unique_ptr<Object> root(TreeReader::NewObject());
        try {
            TreeReader("t").ReadTemplate(*root, Json::parse(text));
            // Reached only if the wrong content was accepted.
            ADD_FAILURE() << "nobody minded " << text;
        } catch (const ContentError& error) {
            EXPECT_STREQ(error.what(), problem);
        }
    }
    // Unlike a template that doesn't exist, this one throws.
    EXPECT_THROW(Load<Object>("lamps/circle"), ContentError);
}

TEST_F(ContentTest, ANeededReferenceMayBeLeftOnlyToWhoeverStartsFromTheTemplate) {
    auto problemOf = [](const std::string& change) -> std::string {
        try {
            // The change is pasted in after a comma, so it must be the text of a complete JSON
            // member.
            ReadAndWritten(R"({ "objects": [{ "name": "A", "template": "lamps/street", )" + change + "}] }");
            return "";
        } catch (const ContentError& error) {
            return error.what();
        }
    };
    EXPECT_EQ(problemOf(R"("Street": { "first": "Post" })"), "");
    EXPECT_EQ(problemOf(R"("Street": {})"), "again: objects: /A.Street.first is needed, but empty");
    EXPECT_THAT(problemOf(R"("Street": { "first": "Post", "corners": [{ "lamp": "Post" }, {}] })"),
                testing::HasSubstr("/A.Street.corners[1].lamp is needed"));
    // Loaded on its own, the template has nobody left to fill the reference, so here the gap is an
    // error.
    EXPECT_THROW(Load<Object>("lamps/street"), ContentError);
}

TEST_F(ContentTest, ASceneThatCantBeLoadedLeavesNothingBehind) {
    // Has to listen before loading starts, or it would miss the one line that the failure writes.
    HeardLog log;
    auto missing = Scenes::Load("Nowhere");
    Frame::RunDriven(2);
    // Done means finished, not successful. A failed load is told apart by its failure text.
    EXPECT_TRUE(missing->isDone());
    EXPECT_THAT(missing->failure(), testing::HasSubstr("scenes/Nowhere.json is missing"));
    EXPECT_EQ(Scenes::open().size(), 1u);
    EXPECT_EQ(log.lines.size(), 1u);
}

}  // namespace
