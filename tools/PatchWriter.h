// Makes what a patch server serves: packs, the texts that list them, and the server's settings.
//     const Files site = WritePatch({{.from = 1, .until = 2, .files = WriteTables("assets")}});
//     site.at("pack/info/1.txt")
// Clients that want binary tables take all files, from "pack_b"; the others take "pack", which has none of them.
#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

namespace game {

using Files = std::map<std::string, std::string>;  // content by path

struct PatchStep {
    int from = 1, until = 2;
    Files files;
    int packs = 1;  // how many it comes in
};

// The data of a version: all tables, from samples in tables/, a field map, and the files of pack/ as they are.
Files ReadPatchSources(const std::filesystem::path& assets);
Files WritePatch(const std::vector<PatchStep>& steps, int clientVersion = 1);
std::string WriteZip(const Files& files);

}  // namespace game
