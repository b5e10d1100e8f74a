/*
 * Tests how packages are written, opened, loaded from and let go. badges() builds one package in
 * memory from small entries, and Badge is a kind of asset made for the purpose, so that references
 * between assets can be followed. A package makes an asset when it is first asked for and hands
 * out the same one afterwards, until it is unloaded or a sweep finds the asset unused. The last
 * two tests feed damaged bytes to the reader, which must refuse them with BadPackage.
 */
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/files/Files.h"
#include "engine/scene/World.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

// Made from "NAME" or "NAME OTHER": an asset that refers to another one.
class Badge : public Asset {
public:
    // The same word as in badgeKind and in the entries; it joins the type to its reader.
    static constexpr const char* assetKind = "badge";
    static const char* refName() { return "Badge"; }
    Ref<Badge> other;
};
const AssetKind badgeKind("badge", [](const AssetSource& source) -> Ref<Object> {
    auto badge = make<Badge>();
    // Has to come before the search for the other badge. In a ring, Hen asks for Egg and Egg asks
    // for Hen, which must then be found half made instead of being loaded again without end.
    source.announce(badge);
    auto nodes = source.outline();
    // The package turns this into a log line with the place of the entry, and the load gives null.
    if (nodes.empty()) throw Fault("nothing here");
    // In B1 B2 the first word is the node and the second its only field, whose key names the other
    // badge.
    if (!nodes[0].fields.empty()) badge->other = source.find<Badge>(nodes[0].fields[0].key);
    return badge;
});

class Holder : public Component {
    COMPONENT(Holder, Component);
    FIELD(self, Ref<SceneObject>);
    FIELD(badge, Ref<Badge>);
};
REGISTER_COMPONENT(Holder);

PackageEntry entry(std::string_view kind, std::string_view name, std::string_view text) {
    return {kind, name, "content/test.txt", 1, {reinterpret_cast<const uint8_t*>(text.data()), text.size()}};
}

// B1 is there twice, as a badge and as a text, to show that a name is unique only within its kind.
// Bad is empty, so its reader throws.
std::vector<uint8_t> badges() {
    return PackageFile::write("badges",
                              std::vector{entry("badge", "B2", "B2"), entry("badge", "B1", "B1 B2"),
                                          entry("text", "B1", "plain"), entry("badge", "Bad", ""),
                                          entry("badge", "Map/A", "A"), entry("badge", "Map/B", "B"),
                                          entry("template", "T", "- T\n  Holder self=T badge=B1")});
}

class PackageTest : public testing::Test {
protected:
    World world;
    Assets assets;
    LogCapture log;
    // Stands after assets, which opens it, and after log, which then hears about any trouble.
    Ref<Package> package = assets.open(Bytes::from(badges()));

    void frame() { world.runFrame(0.02); }
};

}

TEST_F(PackageTest, GivesAssetsByKindAndNameAndNothingElse) {
    auto b1 = package->load<Badge>("B1");
    ASSERT_TRUE(b1);
    EXPECT_EQ(b1->name(), "B1");
    EXPECT_EQ(b1->other, package->load<Badge>("B2"));
    EXPECT_EQ(package->load<TextAsset>("B1")->text(), "plain");
    EXPECT_FALSE(package->load<Badge>("B3"));
    // The name exists but not as a template. That is no error, only nothing.
    EXPECT_FALSE(package->load<SceneObject>("B1"));
    EXPECT_EQ(log.errors(), 0);
}

TEST_F(PackageTest, BadContentIsNamedOnceAndTheRestLoads) {
    // Five badges are in the package, and Bad is left out.
    EXPECT_EQ(package->loadAll<Badge>().size(), 4);
    EXPECT_FALSE(package->load<Badge>("Bad"));
    // Bad was asked for twice by now but is reported only once.
    EXPECT_EQ(log.errors(), 1);
    EXPECT_TRUE(log.has("content/test.txt:1: nothing here"));
}

TEST_F(PackageTest, AllOfAFolderComeInTheOrderOfThePackage) {
    auto all = package->loadAll<Badge>("Map/");
    ASSERT_EQ(all.size(), 2);
    // The folder serves for choosing; the name of the asset is only its last part.
    EXPECT_EQ(all[0]->name(), "A");
    EXPECT_EQ(all[1]->name(), "B");
}

TEST_F(PackageTest, AssetsMayReferToEachOther) {
    package = assets.open(Bytes::from(PackageFile::write(
        "ring", std::vector{entry("badge", "Hen", "Hen Egg"), entry("badge", "Egg", "Egg Hen")})));
    auto hen = package->load<Badge>("Hen");
    ASSERT_TRUE(hen->other);
    EXPECT_EQ(hen->other->other, hen);
    // Each counts a reference to the other, so one of the two has to be cut by hand.
    hen->other = nullptr;  // or both would stay for ever
}

TEST_F(PackageTest, WhatLoadsOverFramesIsDoneInALaterOne) {
    auto one = package->loadLater<Badge>("B1"), none = package->loadLater<Badge>("B3");
    auto all = package->loadAllLater<Badge>();
    EXPECT_FALSE(one->isDone() || none->isDone() || all->isDone());
    // Loading must also finish while the game's time stands still.
    world.setTimeScale(0);
    frame();
    EXPECT_TRUE(one->isDone() && none->isDone() && all->isDone());
    EXPECT_EQ(one->asset<Badge>(), package->load<Badge>("B1"));
    EXPECT_FALSE(none->asset<Badge>());
    EXPECT_EQ(all->assets<Badge>().size(), 4);
}

TEST_F(PackageTest, AnOpenPackageIsOpenedOnlyOnce) {
    // The same bytes give the package that is open already, not a second one.
    EXPECT_EQ(assets.open(Bytes::from(badges())), package);
    auto file = std::filesystem::path(testing::TempDir()) / "badges";
    writeFile(file, badges());
    auto later = assets.openLater(file), missing = assets.openLater(file.string() + "0");
    EXPECT_FALSE(later->isDone());
    frame();
    EXPECT_EQ(later->package(), package);
    // A file that is not there ends the request too, only without a package.
    EXPECT_TRUE(missing->isDone());
    EXPECT_FALSE(missing->package());
    package->unload(false);
    EXPECT_NE(assets.open(Bytes::from(badges())), package);
}

TEST_F(PackageTest, UnloadingSparesOrDestroysWhatIsInUse) {
    auto badge = package->load<Badge>("B1");
    auto thing = package->load<SceneObject>("T");
    package->unload(false);
    // What was loaded lives on with those who hold it, but the package itself gives out nothing
    // more.
    EXPECT_TRUE(badge && thing);
    EXPECT_FALSE(package->load<Badge>("B1"));

    package = assets.open(Bytes::from(badges()));
    badge = package->load<Badge>("B1");
    thing = package->load<SceneObject>("T");
    package->unload(true);
    // The references are still held, yet they read as null because their objects were destroyed.
    EXPECT_FALSE(badge || thing);
}

TEST_F(PackageTest, ASweepTakesOnlyWhatNobodyUses) {
    auto used = package->load<SceneObject>("T");
    // A plain pointer, so that the test does not count as a user and only the template keeps the
    // badge alive.
    auto* badge = package->load<Badge>("B1").get();  // the template refers to it
    auto copy = world.instantiate(used);
    package->load<TextAsset>("B1");
    auto sweep = assets.sweep();
    frame();
    EXPECT_TRUE(sweep->isDone());
    // Getting the same objects shows that they were kept, not dropped and loaded anew.
    EXPECT_EQ(package->load<SceneObject>("T"), used);
    EXPECT_EQ(package->load<Badge>("B1").get(), badge);

    // From here on nobody holds the template, only the copy made from it, which must be enough to
    // keep the badge.
    used = nullptr;
    assets.sweepNow();
    frame();
    EXPECT_TRUE(copy->get<Holder>()->badge) << "a copy of the template still uses it";
    world.destroyNow(copy);
    copy = nullptr;
    frame();
    assets.sweepNow();
    // With the copy gone too, nothing is in use and the package is empty of loaded assets.
    EXPECT_EQ(package->loadedCount(), 0);
}

// Whatever a download brings: refused with a reason, never believed.
TEST(PackageFile, CutOrChangedBytesAreRefused) {
    auto whole = badges();
    EXPECT_EQ(PackageFile(whole).entries().size(), 7u);
    // Tries each length from nothing up to one byte less than the whole.
    for (size_t size = 0; size < whole.size(); ++size)
        EXPECT_THROW(PackageFile({whole.begin(), whole.begin() + long(size)}), BadPackage) << size;
    for (size_t i = 0; i < whole.size(); ++i) {
        auto changed = whole;
        // Flips two bits, so the byte is certain to differ from what it was.
        changed[i] ^= 0x41;
        EXPECT_THROW(PackageFile{changed}, BadPackage) << i;
    }
}

// A checksum can be made to fit, so sizes inside are not believed either.
TEST(PackageFile, LyingSizesAreRefusedEvenWithAMatchingChecksum) {
    auto whole = badges();
    int refused = 0;
    // The checksum lies in bytes 12 to 15 and covers all from 16 on, so the change is made only in
    // what it covers.
    for (size_t i = 16; i + 4 <= whole.size(); ++i) {
        auto changed = whole;
        // Close enough to the limit of 32 bits that adding 16 gives 0. A reader that adds before
        // it compares would be fooled.
        uint32_t large = 0xfffffff0;
        std::memcpy(&changed[i], &large, 4);
        // Computed after the change, so the file passes the checksum and the sizes have to be
        // checked for themselves.
        uint32_t sum = PackageFile::checksumOf(std::span(changed).subspan(16));
        std::memcpy(&changed[12], &sum, 4);
        try {
            PackageFile file(changed);
            // Some places hold content rather than sizes, and such a file may be accepted. Its
            // entries must then still fit into the whole.
            for (auto& e : file.entries()) EXPECT_LE(e.bytes.size(), whole.size());
        } catch (const BadPackage&) {
            ++refused;
        }
    }
    // Not every place has to be refused, but without this a reader that accepts everything might
    // go unnoticed.
    EXPECT_GT(refused, 50);
}
