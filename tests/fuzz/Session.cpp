// Feeds altered frames of all messages to the session, as a server might send them, and reads all that are accepted.
#include <filesystem>
#include <unordered_map>

#include "core/EnumNames.h"
#include "net/AllRecords.h"
#include "net/Facts.h"
#include "net/NetGame.h"
#include "net/answer/GS_BASE.h"
#include "net/messages/Protocol.h"

using namespace game;

static void ReadAll(const MessageType& type, const void* message) {
    using Read = std::string (*)(const void*);
    static const auto readers = [] {
        std::unordered_map<std::uint16_t, Read> made;
        for (const auto& entry : RecordReader::kAll) made[entry.index] = entry.read;
        return made;
    }();
    readers.at(type.record)(message);
}

// The fuzzer starts from a valid frame of each message, unless it is given files to try again.
extern "C" int LLVMFuzzerInitialize(int* count, char*** words) {
    NetGame::Instance().Regist();
    if (std::any_of(*words + 1, *words + *count, [](const char* word) { return *word != '-'; })) return 0;
    static const std::string folder = std::filesystem::temp_directory_path() / ("frames" + std::to_string(::getpid()));
    const Facts facts;
    const auto keep = [](const std::string& name, ePACKET_ID protocol, const std::vector<std::uint8_t>& message) {
        std::string frame(TNetFB::PACKET_ID_SIZE, 0);
        std::memcpy(frame.data(), &protocol, sizeof protocol);
        frame.append(message.begin(), message.end());
        WriteFile(folder + "/" + name, frame);
    };
    for (const auto& member : NamesOf(ePACKET_ID()).Members()) {
        const MessageType* const type = FindMessageType(static_cast<ePACKET_ID>(member.value));
        if (type) keep(std::string(type->name), type->id, facts.Build(std::string(type->name)).bytes);
    }
    keep("player's data", ePACKET_ID::GS_BASE_INFOEX_ACK,
         ToBytes(answer::GS_BASE_INFOEX_ACK{.Group = 1, .Data = facts.Build("INFO_BASE").bytes}));
    std::atexit([] { std::filesystem::remove_all(folder); });
    static std::vector<char*> all(*words, *words + *count);
    all.push_back(const_cast<char*>(folder.c_str()));
    *count = static_cast<int>(all.size());
    *words = all.data();
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    NetGame::Instance().Receive({data, data + size});
    NetGame::Instance().Update();
    engine::takeLog();  // otherwise the fuzzer takes the growing log for a leak, and searches long for it
    // Messages without a handler are read, too.
    if (size < TNetFB::PACKET_ID_SIZE) return 0;
    const std::span message(data + TNetFB::PACKET_ID_SIZE, size - TNetFB::PACKET_ID_SIZE);
    const MessageType* const type = FindMessageType(static_cast<ePACKET_ID>(proto::ReadNumber<std::uint32_t>(data)));
    if (type && VerifyRecord(type->record, message)) ReadAll(*type, Root(message));
    return 0;
}
