// Writes everything that a patch server serves: packs, the texts that list them, and the server's settings.
//     const Files site = WritePatch({{.from = 1, .until = 2, .files = WriteTables("assets")}});
//     const std::string& packs = site.at("pack/info/1.txt");
// Clients that read binary tables get all files from "pack_b". The others use "pack", which has no binary tables.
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
    int packs = 1;  // the files are spread over so many
};

// The data of one version: all tables, made from the samples in tables/, a field map, and copies of what is in pack/.
Files ReadPatchSources(const std::filesystem::path& assets);
Files WritePatch(const std::vector<PatchStep>& steps, int clientVersion = 1);
std::string WriteZip(const Files& files);

}  // namespace game
