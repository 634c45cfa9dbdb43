/*
 * Checks where a requested picture comes from: memory, the disk or a local server. The fixture
 * counts the requests that reach the server and collects the answers given to the callers, and the
 * two together tell which source was used. Answers may take several frames, so the tests wait for
 * a total number of them before they look. The manager is shared by the whole program, so tests
 * that ask for pictures clear it before they end.
 */
#include <cstring>

#include "PatchFixture.h"
#include "core/text/Base64.h"
#include "engine/Application.h"
#include "engine/Widgets.h"
#include "platform/web/HttpImageDownloadManager.h"

namespace game {
namespace {

// A picture of one grey pixel.
const std::string kPng =
    *FromBase64("iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAAAAAA6fptVAAAACklEQVR42mNgAAAAAgAB5Sfe/AAAAABJRU5ErkJggg==");

// Makes a picture of a 52 byte header, 4 bytes of metadata and the given number of texel bytes,
// all zero except for the four numbers written below. The sizes are not checked against each
// other, so a test can also make a picture that is too short.
std::string ShopPicture(std::uint32_t format, std::uint32_t width, std::uint32_t height, std::size_t texels) {
    std::string bytes(52 + 4 + texels, '\0');
    // Copies the bytes instead of writing through a pointer to a number, as a position in the
    // string need not be aligned for one.
    const auto write = [&](std::size_t at, std::uint32_t number) { std::memcpy(&bytes[at], &number, sizeof number); };
    write(8, format);
    // The height comes before the width in the header, the reverse of the parameters.
    write(24, height);
    write(28, width);
    write(48, 4);  // bytes of metadata between header and picture
    return bytes;
}

struct WebImages : MessageFixture {
    const std::string folder = testing::TempDir() + "images" + std::to_string(::getpid());
    const std::string oldFolder = dataFolder();
    std::map<std::string, std::string> pictures = {{"/a.png", kPng}, {"/b.png", "no picture"}};
    int asked = 0;
    HttpServer server{[this](const HttpServer::Request& request) {
        // Counts before the lookup, so requests for missing pictures are included.
        ++asked;
        const auto found = pictures.find(request.target);
        return found == pictures.end() ? HttpServer::Answer{404} : HttpServer::Answer{200, found->second};
    }};
    HttpImageDownloadManager& manager = HttpImageDownloadManager::Instance();
    std::vector<std::pair<Texture*, std::string>> answers;
    // Kept as a member, because CancelDownload needs the same callback that the download was
    // given.
    HttpImageDownloadManager::OnImage answer = [this](Texture* texture, const std::string& name) {
        answers.emplace_back(texture, name);
    };

    // The data folder lies one level below folder, as pictures may be stored beside it. Removing
    // folder then clears away both places.
    WebImages() { setDataFolder(folder + "/files"); }
    ~WebImages() override {
        setDataFolder(oldFolder);
        std::filesystem::remove_all(folder);
    }
    void WaitFor(std::size_t count) {
        ASSERT_TRUE(waitUntil([&] { return answers.size() >= count; }));
    }
};

TEST_F(WebImages, OnePictureIsFetchedOnceForAll) {
    manager.Download(server.url("/"), "a.png", answer, "notices");
    // Asked while the first request is still under way, so both callers have to share it.
    manager.Download(server.url("/"), "a.png", answer, "notices");
    WaitFor(2);
    EXPECT_EQ(asked, 1);
    Texture* const texture = answers[0].first;
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->width, 1);
    EXPECT_EQ(answers[1], answers[0]);
    manager.Download(server.url("/"), "a.png", answer, "notices");
    EXPECT_EQ(answers.size(), 3u);  // answered at once

    // Forgets the texture in memory but not the file, so the next request needs no server.
    manager.ReleaseTexture("a.png");
    manager.Download(server.url("/"), "a.png", answer, "notices");  // from the disk
    WaitFor(4);
    EXPECT_TRUE(answers[3].first);
    EXPECT_EQ(asked, 1);
    // The last argument demands a fresh picture, although one lies in memory and on the disk.
    manager.Download(server.url("/"), "a.png", answer, "notices", true);
    WaitFor(5);
    EXPECT_EQ(asked, 2);
    manager.ClearAll();
}

TEST_F(WebImages, WhatIsNoPictureIsAnsweredWithNothingAndNotKept) {
    // The one good shop picture: 8 by 4 texels at one byte each make 32. The next three differ
    // from it in one point each: a byte too few, another format number, and no header at all.
    pictures["/shop_aos.pvr"] = ShopPicture(23, 8, 4, 32);
    pictures["/short_aos.pvr"] = ShopPicture(23, 8, 4, 31);
    pictures["/other_aos.pvr"] = ShopPicture(22, 8, 4, 32);
    pictures["/tiny_aos.pvr"] = "tiny";
    manager.Download(server.url("/"), "b.png", answer, "notices");
    manager.Download(server.url("/"), "missing.png", answer, "notices");
    manager.Download(server.url("/"), "../a.png", answer, "notices");  // may be shown, but not kept
    // The manager asks the server for another name than it is given: shop.png becomes
    // shop_aos.pvr. The answers carry that name, too.
    for (const char* name : {"short.png", "other.png", "tiny.png", "shop.png"})
        manager.ShopImageDownload(server.url("/"), name, answer, "eng");
    // Three downloads and four shop pictures. Failures are answered as well, with a null texture,
    // so that no caller waits forever.
    WaitFor(7);
    for (const auto& [texture, name] : answers)
        EXPECT_EQ(texture != nullptr, name == "shop_aos.pvr" || name == "../a.png") << name;
    std::vector<std::string> kept;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.is_regular_file()) kept.push_back(file.path().filename());
    }
    EXPECT_EQ(kept, std::vector<std::string>{"shop_aos.pvr"});
    manager.ClearAll();
}

TEST_F(WebImages, ThePicturesOnTheDiskServeUnlessTheyAreDamaged) {
    // The percent sign and the question mark have a meaning in addresses, but here they are part
    // of the name and must reach the server as such.
    const std::string name = "100%.png?2";
    pictures["/" + name] = kPng;
    ASSERT_TRUE(WriteFile(manager.GetLocalPathForFile(name, "notices"), "a page that asks for a login"));
    // The first round finds the damaged file and asks the server once. ClearAll then empties the
    // memory, so the second round must be served by the repaired file, and asked stays at 1.
    for (std::size_t i = 1; i <= 2; ++i) {
        manager.Download(server.url("/"), name, answer, "notices");
        WaitFor(i);
        EXPECT_TRUE(answers.back().first);
        EXPECT_EQ(asked, 1);
        manager.ClearAll();
    }
}

TEST_F(WebImages, LieWhereThePhoneLetsThem) {
    // Beside the data folder, which is folder/files here; on the iPhone below, the pictures lie
    // inside it.
    EXPECT_EQ(manager.GetLocalPathForFile("a.png", "eng"), folder + "/ZQ/eng/a.png");
    device().platform = Platform::IPhone;
    EXPECT_EQ(manager.GetLocalPathForFile("a.png", "eng"), folder + "/files/ZQ/eng/a.png");
}

TEST_F(WebImages, WhoNoLongerWaitsHearsNothing) {
    manager.DownloadUrl(server.url("/a.png"), answer);
    // The address and the callback together tell which caller gives up.
    manager.CancelDownload(server.url("/a.png"), answer);
    manager.Download(server.url("/"), "a.png", answer, "");
    manager.ClearAll();
    // Two downloads were begun, but only one answer has come, without a texture and without a
    // name.
    EXPECT_EQ(answers, (std::vector<std::pair<Texture*, std::string>>{{nullptr, ""}}));
    const auto enough = std::chrono::steady_clock::now() + 100ms;  // for answers to come, if they were still asked for
    waitUntil([enough] { return std::chrono::steady_clock::now() > enough; });
    // Frames have gone by in the meantime, so a late answer from either download would have been
    // counted.
    EXPECT_EQ(answers.size(), 1u);
    manager.ClearAll();
}

}  // namespace
}  // namespace game
