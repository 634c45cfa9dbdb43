/*
 * Builds a patch site in memory, as a map from path to content, and leaves storing or serving it
 * to the caller. ReadPatchSources() gathers the content of a version, which a caller puts into the
 * files of a PatchStep. WritePatch() then passes each step to WriteStep() once per folder, which
 * spreads the files over packs, zips them with WriteZip() and lists them in a text. Files that
 * can't be read and errors of libarchive end in a std::runtime_error.
 */
#include "tools/PatchWriter.h"

#include <archive.h>
#include <archive_entry.h>

#include <memory>
#include <stdexcept>

#include "core/crypto/Cipher.h"
#include "core/system/File.h"
#include "core/text/Format.h"
#include "core/text/Text.h"
#include "model/field/FieldMapData.h"
#include "tools/TableWriter.h"

namespace game {

std::string WriteZip(const Files& files) {
    const std::unique_ptr<archive, decltype(&archive_write_free)> zip(archive_write_new(), archive_write_free);
    // Results of libarchive are negative for warnings and errors, while archive_write_data()
    // returns a count of bytes on success. So only the sign is checked.
    const auto check = [&](la_ssize_t result) {
        if (result < 0) throw std::runtime_error(archive_error_string(zip.get()));
    };
    std::string bytes;
    check(archive_write_set_format_zip(zip.get()));
    // The library hands over its output piece by piece, and the callback appends it to `bytes`.
    // Returning the full size says that the piece was taken completely.
    check(archive_write_open(
        zip.get(), &bytes, nullptr,
        [](archive*, void* to, const void* data, std::size_t size) -> la_ssize_t {
            static_cast<std::string*>(to)->append(static_cast<const char*>(data), size);
            return static_cast<la_ssize_t>(size);
        },
        nullptr));
    // Files is sorted by path, so the entries have the same order whenever the paths are the same.
    for (const auto& [path, content] : files) {
        const std::unique_ptr<archive_entry, decltype(&archive_entry_free)> entry(archive_entry_new(),
                                                                                  archive_entry_free);
        archive_entry_set_pathname(entry.get(), path.c_str());
        // A path such as "map/" makes an entry for a folder.
        archive_entry_set_filetype(entry.get(), path.ends_with('/') ? AE_IFDIR : AE_IFREG);
        archive_entry_set_perm(entry.get(), 0644);
        // The header carries the size, so it has to be set before the header is written.
        archive_entry_set_size(entry.get(), static_cast<la_int64_t>(content.size()));
        check(archive_write_header(zip.get(), entry.get()));
        check(archive_write_data(zip.get(), content.data(), content.size()));
    }
    // Closing writes the directory at the end of the zip, so `bytes` is complete only after this.
    check(archive_write_close(zip.get()));
    return bytes;
}

// Adds the field maps of ordinary servers and of world wars: free ground, but for a few rocks near the first bases.
static void AddFieldMap(Files& files) {
    FieldMapData map(FieldCell::kMapSize, FieldCell::kMapSize, 16);
    for (const FieldCell rock : {FieldCell{128, 86}, {129, 86}, {128, 87}}) map.SetCellFlag(rock, FMCell::Obstacle);
    // Both get the same map under names of their own, such as
    // "map/main/cs_celldata_worldwar.bytes".
    for (const std::string server : {"", "_worldwar"}) {
        files["map/main/cs_celldata" + server + ".bytes"] = map.ToCellData();
        files["map/main/client_decorator" + server + ".bytes"] = FieldMapData::ToDecoData({}, {});
    }
}

Files ReadPatchSources(const std::filesystem::path& assets) {
    // Later sources replace earlier ones with the same path: a file in pack/ wins over a table or
    // field map that was made here.
    Files files = WriteTables(assets);
    AddFieldMap(files);
    // The content is stored under the path relative to `whole`, so "pack/xml/a.xml" becomes
    // "xml/a.xml".
    const auto add = [&](const std::filesystem::path& whole, const std::filesystem::path& path) {
        const Result<std::string> content = ReadFile(whole / path);
        if (!content) throw std::runtime_error(content.Why());
        files[path] = *content;
    };
    const std::filesystem::path whole = assets / "pack";
    for (const auto& file : std::filesystem::recursive_directory_iterator(whole)) {
        if (file.is_regular_file()) add(whole, file.path().lexically_relative(whole));
    }
    add(assets / "resources/pzq_qdt", "xml/client_string_unicode_exclude.xml");  // the program's own filter for names
    return files;
}

static void WriteStep(Files& site, const std::string& folder, const PatchStep& step) {
    // The number of packs is also the divisor below, so it must be at least 1.
    std::vector<Files> packs(step.packs);
    for (std::size_t i = 0; const auto& file : step.files) {
        // Files are dealt out in turn: with two packs, the first, third and fifth go to one and
        // the others to the second. A binary table that is left out of "pack" doesn't use up a
        // turn.
        if (folder == "pack_b" || !file.first.ends_with(".qfb")) packs[i++ % packs.size()].insert(file);
    }
    std::string list = *Format("[Info]\nAfter = {0}\nUntil = {1}\n[ZipFiles]\n", step.from, step.until);
    for (std::size_t i = 0; i < packs.size(); ++i) {
        std::size_t size = 0;
        for (const auto& [path, content] : packs[i]) size += content.size();
        // A single pack from 1 to 2 is called "1_2.zip". Two are called "1_2,1.zip" and
        // "1_2,2.zip".
        const std::string part = packs.size() > 1 ? "," + std::to_string(i + 1) : "";
        const std::string name = *Format("{0}_{1}{2}.zip", step.from, step.until, part);
        const std::string& zip = site[*Format("{0}/{1}/{2}", folder, step.until, name)] = WriteZip(packs[i]);
        // The digest is that of the zip, not of its content. The first size is the sum of the
        // unpacked files, the second that of the zip.
        list += *Format("{0}\t{1}\t{2}\t{3}\n", name, ToHex(Digest("MD5", zip)), size, zip.size());
    }
    // The list is found by the version that a client has, so two steps with the same `from` would
    // overwrite each other's list.
    site[*Format("{0}/info/{1}.txt", folder, step.from)] = list;
}

Files WritePatch(const std::vector<PatchStep>& steps, int clientVersion) {
    Files site;
    site["apk/final.client.version.txt"] = *Format("[Header]\nbundleversion = {0}\n", clientVersion);
    for (const std::string folder : {"pack", "pack_b"}) {
        site[folder + "/info/systeminfo.txt"] =
            "[SystemInfo]\nmaxPatchLevel = 0\ndefaultPatchLevel = 0\ndefaultVersion = 1\ntimeoutLimitSec = 30\n"
            "retryTerm = 5\n[option]\nuselangpack = false\nusePrepack = false\nuseFileVerifier = false\n"
            "downloadpatchlist = false\nusecheckclientversion = true\n";
        // The last step decides the newest version, so steps must be given in ascending order.
        // Without steps it is 1.
        site[folder + "/info/final.version.txt"] =
            *Format("[Header]\nPatchVersion = {0}\n", steps.empty() ? 1 : steps.back().until);
        for (const PatchStep& step : steps) WriteStep(site, folder, step);
    }
    return site;
}

}  // namespace game
