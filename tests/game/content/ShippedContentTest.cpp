/*
 * Reads the content that the game ships and looks for mistakes that would otherwise show up during
 * play: scenes without a catalogue row, assets that do not load, waits that nothing ends, unknown
 * text keys and captions too long for their boxes. ForEachTree hands templates and scenes to a
 * check without running them. The finders write the trees back to JSON and search that, which
 * covers components of all kinds alike. One test feeds the finders a tree with known mistakes to
 * show that they notice them.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>

#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Pose.h"
#include "engine/behaviour/BehaviourTree.h"
#include "engine/objects/Known.h"
#include "engine/objects/TreeReader.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Fitter.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Rectangle.h"
#include "game/core/localization/LocalizedValues.h"
#include "game/core/scenes/ScenesConfig.h"
#include "tests/WorldTest.h"

namespace {

/// Of everything that the game is shipped with; what only tests load may be broken on purpose.
std::vector<std::string> Shipped(const std::string& room) {
    std::vector<std::string> names = Content::Names(room);
    // Content also lists what tests bring along; a name stays if its file lies in the source
    // folder of the shipped content.
    std::erase_if(names, [&](const std::string& name) {
        return !std::filesystem::exists(SOURCE_FOLDER "/content/" + room + "/" + name + ".json");
    });
    // An empty list would let the loops over it pass without checking anything.
    EXPECT_THAT(names, testing::Not(testing::IsEmpty())) << "nothing has been made of " << room;
    return names;
}

// Collects the string values at any depth, but not the names of fields.
void GatherTexts(const Json& json, std::set<std::string>& texts) {
    if (json.is_string()) texts.insert(json.get<std::string>());
    if (json.is_structured())
        for (auto& one : json) GatherTexts(one, texts);
}

/// Every template and every scene, read but not running.
void ForEachTree(const std::function<void(const std::string& file, std::span<Object* const> roots)>& visit) {
    // Must be complete before the first template is read, since any file may name any template.
    // All strings are taken, so a name counts wherever it stands.
    std::set<std::string> named;
    for (std::string room : {"templates", "scenes"})
        for (auto& name : Shipped(room)) GatherTexts(Content::ReadJson(room + "/" + name + ".json"), named);

    for (auto& name : Shipped("templates")) {
        // What others start from may leave needed references to them.
        Object* roots[] = {named.contains(name) ? Content::FindBase(name) : Content::FindTemplate(name)};
        visit("templates/" + name, roots);
    }
    for (auto& name : Shipped("scenes")) {
        Scene scene;
        auto roots =
            TreeReader("scenes/" + name).ReadScene(scene, Content::ReadJson("scenes/" + name + ".json"));
        visit("scenes/" + name, roots);
        // The roots are deleted as soon as the visit is over, so a check must not keep pointers to
        // them.
        for (Object* root : roots) delete root;
    }
}

// Takes the names of fields that hold text, also from nested objects, where the outer name is not
// put in front.
void GatherKeys(const Json& json, std::set<std::string>& keys) {
    for (auto& [key, value] : json.items()) {
        if (value.is_string()) keys.insert(key);
        if (value.is_object()) GatherKeys(value, keys);
    }
}

/// Methods on whose call something waits, and which no event and no clip below these objects calls.
std::vector<std::string> UncalledBelow(std::span<Object* const> roots) {
    Writer writer(Writer::Manner::Content);
    // Has to give the same form in which the writer puts down the calls of events, such as
    // "/Root/Alone#Waiter.OnShown", because the two are compared as text.
    auto nameOf = [&](const Living* target, const Method& method) {
        return writer.PathTo(target) + "." + method.name;
    };
    std::set<std::string> called;
    std::vector<std::string> uncalled;
    auto addCalls = [&](Object& object, const AnimationClip* clip) {
        if (!clip) return;
        // Clips name their targets relative to the object that plays them, so the clip is bound to
        // that object to learn which method is really called.
        auto bound = Pose(object).Bind(*clip, true);
        for (auto& call : bound->calls)
            if (call.call.method) called.insert(nameOf(call.call.target, *call.call.method));
    };
    // Calls are gathered from all roots before any method is judged, because an object below one
    // root may be called from below another.
    for (Object* root : roots) {
        Json written = Json::object();
        TreeReader::Write(*root, written, writer);
        GatherTexts(written, called);
        for (Animator* animator : root->GetAllBelow<Animator>(true))
            if (animator->machine())
                for (auto& state : animator->machine()->states()) addCalls(animator->object(), state.clip);
        for (ClipPlayer* player : root->GetAllBelow<ClipPlayer>(true))
            addCalls(player->object(), player->clip);
    }
    for (Object* root : roots)
        for (Component* component : root->GetAllBelow<Component>(true))
            for (auto& method : component->ownClass().description.methods())
                if (method.isAwaited && !called.contains(nameOf(component, method)))
                    uncalled.push_back(nameOf(component, method));
    return uncalled;
}

/// Keys of texts below these objects that no language has.
std::vector<std::string> UnknownTextsBelow(std::span<Object* const> roots) {
    // Static, so the languages are read once and not again for each tree. A key counts as known if
    // at least one language has it.
    static const std::set<std::string> known = [] {
        std::set<std::string> keys;
        for (auto& language : Shipped("texts")) {
            Json texts = Content::ReadJson("texts/" + language + ".json");
            GatherKeys(texts, keys);
        }
        return keys;
    }();
    std::vector<std::string> unknown;
    std::function<void(const Json&, bool)> search = [&](const Json& json, bool isLocalizer) {
        for (auto& [name, value] : json.items()) {
            // A field "key" means a text just directly inside a block whose name starts with
            // "Localize"; elsewhere it may be anything. An empty key is no mistake.
            bool isKey = name == "m_localizationKey" || (isLocalizer && name == "key");
            if (isKey && value != "" && !known.contains(value)) unknown.push_back(value);
            // The flag is set anew at each level, so it does not reach objects nested deeper in a
            // localizer.
            if (value.is_structured()) search(value, name.starts_with("Localize"));
        }
    };
    Writer writer(Writer::Manner::Content);
    for (Object* root : roots) {
        Json written = Json::object();
        TreeReader::Write(*root, written, writer);
        search(written, false);
    }
    return unknown;
}

/// Neither a layout nor the screen decides how large it is.
bool HasItsOwnSize(const Object& object) {
    // A Fitter or Canvas sets the size itself, and a layout group above sets that of children
    // which state wishes. Otherwise equal anchors mean a fixed size; an object stretched between
    // different anchors follows its parent, so the question passes upwards until an answer is
    // found or no parent is left.
    const Object* parent = object.parent();
    if (!object.rect() || object.Get<Fitter>() || object.Get<Canvas>()) return false;
    bool hasWishes = object.Get<Label>() || object.Get<LayoutGroup>() || object.Get<LayoutElement>();
    if (hasWishes && parent && parent->Get<LayoutGroup>()) return false;
    return object.rect()->anchorMin() == object.rect()->anchorMax() || (parent && HasItsOwnSize(*parent));
}

/// With whole words, and in letters that can be read.
bool Fits(const std::string& text, const Label& label) {
    constexpr float readable = 18;
    // The smallest size that the label may shrink to, but not below 18: a minimum of 12 is tested
    // at 18, a minimum of 24 at 24.
    float size = label.autoSize() ? std::min(label.minSize(), label.maxSize()) : label.size();
    size = std::max(size, readable);
    Vector2 room = label.margins().Inside(label.object().rect()->box()).Size();
    // A label that does not wrap is held to the width alone.
    if (!label.wraps()) room.y = INFINITY;
    TextLayout layout;
    layout.Read(text, Font::Named(label.font()), label.iconSize());
    TextLayout::Settings settings = {
        .room = room, .wraps = label.wraps(), .lineSpacing = label.lineSpacing()};
    // Searches from half a point below up to the wanted size. Getting the upper end back means
    // that the text fits at full size; anything less means that it had to shrink.
    return layout.LargestSize(settings, size - 0.5f, size, label.shrinksFirst()) == size;
}

// Has a method that something waits for, so the test of the finders can leave it uncalled.
class Waiter : public Component {
public:
    void OnShown() {}
    static void Describe(auto& waiter) { waiter.Awaited("OnShown", &Waiter::OnShown); }
};
// Registers the component under the name by which the JSON of the test asks for it.
const Known<Waiter> known("Waiter");

}  // namespace

template <class T>
void ExpectAllLoad(const std::string& room) {
    for (auto& name : Shipped(room)) {
        // Caught for each file, so one that cannot be read is reported and the rest are still
        // tried.
        try {
            EXPECT_TRUE(Load<T>(name)) << room << "/" << name;
        } catch (const std::exception& problem) {
            ADD_FAILURE() << problem.what();
        }
    }
}

class ShippedContentTest : public WorldTest {};

TEST_F(ShippedContentTest, EverySceneStandsInTheCatalogue) {
    std::vector<std::string> scenes = Shipped("scenes");
    for (auto& scene : scenes)
        EXPECT_GE(k::Scenes::IndexOf(scene), 0)
            << scene << " needs a row in content/settings/ScenesConfig.json";
    // With the check above this works in both directions: no scene without a row, and no count
    // that differs from the number of scene files.
    EXPECT_EQ(k::Scenes::TOTAL_SCENES, std::ssize(scenes)) << "it stands in game/core/scenes/ScenesConfig.h";
}

TEST_F(ShippedContentTest, MachinesClipsAndTreesMakeSense) {
    // What they drive in a template is checked when the template is read.
    ExpectAllLoad<AnimationMachine>("machines");
    ExpectAllLoad<AnimationClip>("clips");
    ExpectAllLoad<BehaviourTree>("trees");
}

TEST_F(ShippedContentTest, WaitsThatNothingEndsAndUnknownTextsAreFound) {
    // Of the three waiters, "Clicked" is called by its button and "Moving" by its clip, so "Alone"
    // is the one to be reported. "laoding" is misspelt on purpose.
    Json json = Json::parse(R"({ "name": "Root", "children": [
        { "name": "Alone", "Waiter": {} },
        { "name": "Known", "LocalizeGUIText": { "key": "loading" } },
        { "name": "Misspelt", "LocalizeGUIText": { "key": "laoding" } },
        { "name": "Clicked", "Waiter": {}, "Button": { "click": "OnShown" } },
        { "name": "Moving", "Waiter": {}, "ClipPlayer": { "clip": "test/shown" } } ] })");
    std::unique_ptr<Object> root(TreeReader::NewObject());
    TreeReader("test").ReadTemplate(*root, json);
    Object* roots[] = {root.get()};
    EXPECT_THAT(UncalledBelow(roots), testing::ElementsAre("/Root/Alone#Waiter.OnShown"));
    EXPECT_THAT(UnknownTextsBelow(roots), testing::ElementsAre("laoding"));
}

TEST_F(ShippedContentTest, TemplatesAndScenesAreComplete) {
    ForEachTree([](const std::string& file, std::span<Object* const> roots) {
        EXPECT_THAT(UncalledBelow(roots), testing::IsEmpty()) << file;
        EXPECT_THAT(UnknownTextsBelow(roots), testing::IsEmpty()) << file;
    });
}

TEST_F(ShippedContentTest, EveryCaptionFitsItsBoxInEveryLanguage) {
    std::vector<Json> languages;
    for (auto& name : Shipped("texts"))
        if (name.find('/') == name.npos) languages.push_back(Content::ReadJson("texts/" + name + ".json"));
    // Labels that code writes, and the keys that may stand there.
    const struct {
        // The keys are a regular expression that has to match the whole key: "GRENADE_." takes
        // GRENADE_1 but not GRENADE_10.
        std::string file, label, keys;
    } written[] = {
        {"templates/garage/name", "/", "(DAMAGE|SCOUT|TANK)_.*_NAME"},
        {"templates/garage/upgrade/evolution", "Name",
         "HEAL|BUBBLE|WALL|PLATE|SYPHON|AIRSTRIKE|OVERCHARGE|REPAIR|SEEKER|MINE_[12]|GRENADE_.|ROCKET_1|STOMP|DASH"},
        {"templates/leagues/rooms/plate", "Body/Name/Text", "[A-Z]+_ARENA"},
        {"templates/lessons/evolution", "Card/Caption", "TUTORIAL_EVOLVE_MESSAGE"},
        {"templates/lessons/leagues", "Card/Caption", "TUTORIAL_LEAGUES_MESSAGE"},
        {"templates/popups/gift", "Panel/Tag/Text", "DAILY_REWARD_BADGE"},
        {"templates/popups/lack", "Panel/Text", "STORE_POPUP_.*(DESCRIPTION.*|SHOP_GEMS)"},
        {"templates/popups/lack", "Panel/Button/Text", "STORE_POPUP_PURCHASE_BUTTON|BUY_GEMS"},
        {"templates/store/box-plate", "Body/Title", ".*_BOX_NAME"},
        {"templates/store/pack-plate", "Body/Title", ".*_PACK._NAME"},
        {"templates/tiles/shard-bar", "Frame/Word", "UNLOCKED|CAR_UPGRADE_(BUTTON|MAX_LEVEL)"},
        {"scenes/PrizeMachine", "Body/Engine/Hint", "PRIZE_MACHINE_PICK_(ONE|ALL)"},
    };
    // Counts captions, not languages, and guards against loops that find nothing to measure.
    int measured = 0;
    ForEachTree([&](const std::string& file, std::span<Object* const> roots) {
        auto expectFit = [&](const std::string& key, const Label& label) {
            ++measured;
            for (const Json& texts : languages)
                EXPECT_TRUE(Fits(texts.value(key, ""), label))
                    << texts.value(key, "") << " is too long for " << label.object().path() << " in " << file;
        };
        for (auto& row : written) {
            if (row.file != file) continue;
            auto root = std::ranges::find_if(roots, [&](Object* one) { return one->Child(row.label); });
            // Leaves the visit of this one file; the others are still measured.
            ASSERT_TRUE(root != roots.end()) << file << " has no " << row.label;
            const std::regex keys(row.keys);
            // The keys come from the first language, so one that only another language has is not
            // measured.
            for (auto& [key, text] : languages.front().items())
                if (std::regex_match(key, keys)) expectFit(key, *(*root)->Child(row.label)->Get<Label>());
        }
        for (Object* root : roots)
            for (auto* caption : root->GetAllBelow<LocalizeGUIText>(true)) {
                auto* label = caption->Get<Label>();
                // Where a layout or the screen decides the size, the box is not known while the
                // tree is not running, so such labels are passed over.
                if (!caption->key().empty() && label && HasItsOwnSize(label->object()))
                    expectFit(caption->key(), *label);
            }
    });
    EXPECT_GT(measured, 100);
}
