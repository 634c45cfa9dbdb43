/*
 * Checks that stored preferences survive a new start, damage to their file and the death of the
 * process. A test writes through one Preferences object or straight into the file, then opens the
 * same path anew and looks at what was read. Changes are expected to be in the file without any
 * call to save, and each should be lost or kept by itself. The last test kills a writing child
 * process again and again to try this at arbitrary moments.
 */
#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/Application.h"
#include "engine/Preferences.h"

namespace {
using namespace engine;

struct PreferencesFile : testing::Test {
    // The process number keeps test processes that run at the same time from sharing a file.
    std::string path = dataFolder() + "/settings/" + std::to_string(::getpid());
    ~PreferencesFile() override { std::filesystem::remove(path); }
    std::string Read() const {
        std::ifstream file(path, std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }
    void Write(const std::string& content) const { std::ofstream(path, std::ios::binary) << content; }
};

TEST_F(PreferencesFile, KeepsValuesForTheNextStart) {
    {
        Preferences stored(path);
        stored.set("server", 7);
        // The later value must win after reading, even if the file holds both.
        stored.set("server", 12);
        stored.set("x", -0.1f);
        stored.set("name", "two\nlines");
        stored.set("empty", "");
        stored.set("gone", 1);
        stored.remove("gone");
    }
    const Preferences stored(path);
    EXPECT_EQ(stored.get("server", 0), 12);
    EXPECT_EQ(stored.get("x", 0.f), -0.1f);
    EXPECT_EQ(stored.get("name"), "two\nlines");
    // Asked for as a number, a stored text counts as absent and the default is returned.
    EXPECT_EQ(stored.get("name", 5), 5);
    EXPECT_TRUE(stored.has("empty"));
    EXPECT_FALSE(stored.has("gone"));
    EXPECT_FALSE(stored.damaged());
    struct stat facts {};
    ::stat(path.c_str(), &facts);
    // Only the owner may read or write the file.
    EXPECT_EQ(facts.st_mode & 0777, 0600u);

    Preferences(path).removeAll();
    EXPECT_FALSE(Preferences(path).has("name"));
}

TEST_F(PreferencesFile, KeepsNoSecretThatIsPurged) {
    Preferences stored(path);
    stored.set("token", "secret");
    // Setting a new value doesn't promise that the old one is gone from the file; that is what
    // purge() is for.
    stored.set("token", "");
    stored.purge();
    EXPECT_EQ(Read().find("secret"), std::string::npos);
    // The same object has to go on storing into the purged file.
    stored.set("token", "new");
    EXPECT_EQ(Preferences(path).get("token"), "new");
}

TEST_F(PreferencesFile, LosesOnlyWhatCannotBeRead) {
    {
        Preferences stored(path);
        for (const char* key : {"first", "second", "third"}) stored.set(key, "value");
    }
    const std::string whole = Read();
    std::string flipped = whole;
    // Changes one bit in a key in the middle, so that the entries on both sides of it can be
    // checked.
    flipped[whole.find("second")] ^= 1;
    struct Case {
        const char* name;
        std::string content;
        bool damaged, first, second, third;
    };
    // A cut-off end is what a kill leaves behind: the last change is lost, but that isn't reported
    // as damage. A changed bit costs only its own entry, and the one after it is still found.
    const Case cases[] = {
        {"killed while writing", whole.substr(0, whole.size() - 1), false, true, true, false},
        {"killed in a header", whole.substr(0, whole.find("third") - 1), false, true, true, false},
        {"a changed bit", flipped, true, true, false, true},
        {"zeros after a power cut", whole + std::string(100, '\0'), true, true, true, true},
        {"another file", "something else entirely", true, false, false, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Write(c.content);
        // Opening a damaged file also mends it: the first start reports the damage, the second
        // finds the same values and nothing to report.
        for (const bool firstStart : {true, false}) {
            const Preferences stored(path);
            EXPECT_EQ(stored.damaged(), firstStart && c.damaged);
            EXPECT_EQ(stored.has("first"), c.first);
            EXPECT_EQ(stored.has("second"), c.second);
            EXPECT_EQ(stored.has("third"), c.third);
        }
    }
}

TEST_F(PreferencesFile, KeepsWhatFollowsACutOffChangeOnAFullDisk) {
    Preferences(path).set("long", std::string(1000, 'x'));
    // Cuts the file within the long value, as if writing had stopped there.
    Write(Read().substr(0, 500));
    {
        // The folder takes the name of the new file, so opening can't replace the damaged one.
        // What is set afterwards must still be readable behind the cut-off entry.
        std::filesystem::create_directory(path + ".new");  // no new file can be written there
        Preferences stored(path);
        std::filesystem::remove(path + ".new");
        stored.set("key", "value");
    }
    EXPECT_EQ(Preferences(path).get("key"), "value");
}

TEST_F(PreferencesFile, SurvivesAKillAtAnyMoment) {
    // The child process counts up in ten values of growing length, so that it rewrites the file now and then.
    auto* const done = static_cast<std::atomic<int>*>(
        ::mmap(nullptr, sizeof(std::atomic<int>), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
    // `done` lies in memory shared with the child, so it survives the kill and tells how far the
    // child came. It starts at zero, and each round counts on from there with the file of the
    // last.
    for (int round = 0; round < 30; ++round) {
        const int start = *done;
        const pid_t child = ::fork();
        if (child == 0) {
            Preferences stored(path);
            for (int i = start + 1; i < start + 100'000; ++i) {
                stored.set("key" + std::to_string(i % 10), std::to_string(i) + std::string(i % 30'000, ' '));
                *done = i;
            }
            ::_exit(0);
        }
        while (*done < start + 50 && ::waitpid(child, nullptr, WNOHANG) == 0) std::this_thread::yield();
        // Spreads the kills over 0 to 5 milliseconds: round 1 waits 371 microseconds, round 14
        // waits 5194 % 5000 = 194.
        std::this_thread::sleep_for(std::chrono::microseconds(round * 371 % 5000));
        ::kill(child, SIGKILL);
        ::waitpid(child, nullptr, 0);
        const Preferences stored(path);
        EXPECT_FALSE(stored.damaged());
        // Nine of the ten keys have a certain value. With 57 done, 57 down to 49 are checked; the
        // key of 48 is also that of 58, which the child may or may not have written before it
        // died.
        for (int i = *done; i > *done - 9; --i) {
            // The number stands before the spaces, where atoi stops; a missing key would give 0.
            const int kept = std::atoi(stored.get("key" + std::to_string(i % 10)).c_str());
            EXPECT_TRUE(kept == i || kept == *done + 1) << kept << " for " << i;
        }
    }
    ::munmap(done, sizeof *done);
}

}  // namespace
