/*
 * Packs one file into a zip archive, or unpacks the first regular file of one, with libarchive
 * handling the format. Extraction from disk and from memory run through the same loop and differ
 * only in how the archive is opened. Content is held whole in memory in both directions, and
 * failures travel back in a Result. The signature checks look at leading bytes only, and
 * extraction doesn't consult them.
 */
#include "platform/web/ZQCompress.h"

#include <archive.h>
#include <archive_entry.h>

#include <filesystem>
#include <fstream>
#include <memory>

#include "core/system/File.h"

namespace game::ZQCompress {

// 1 GiB, the ceiling for unpacked content. It is checked against the bytes really unpacked, not
// against a size the archive declares.
constexpr std::size_t kMaxSize = 1 << 30;

// This is the signature of a local file header. A zip without entries begins with its end record
// instead, so it gives false.
bool IsPkZipCompressedData(std::string_view data) {
    return data.starts_with("PK\3\4");
}
bool IsGZipCompressedData(std::string_view data) {
    return data.starts_with("\x1F\x8B");
}
bool IsCompressed(std::string_view data) {
    return IsPkZipCompressedData(data) || IsGZipCompressedData(data);
}
// A file that can't be opened reads 0 bytes and gives false. Passing gcount() keeps the zero
// padding of `start` out of the comparison for shorter files.
bool IsCompressedFile(const std::string& fileName) {
    char start[4] = {};
    std::ifstream file(fileName, std::ios::binary);
    file.read(start, sizeof start);
    return IsCompressed({start, static_cast<std::size_t>(file.gcount())});
}

// libarchive has no message when the headers simply ran out, hence the fallback text. The string
// belongs to the handle, so call this before the handle is freed.
static Failure WhatFailed(archive* zip) {
    const char* const why = archive_error_string(zip);
    return Error("Failed to extract. Error: ", why ? why : "no file in it");
}

Result<> Compress(const std::string& fullPathName, const std::string& outputFilename, int compressLevel,
                  const std::string& password) {
    const Result<std::string> content = ReadFile(fullPathName);
    if (!content) return Failure{content.Why()};
    const std::unique_ptr<archive, decltype(&archive_write_free)> zip(archive_write_new(), archive_write_free);
    const std::unique_ptr<archive_entry, decltype(&archive_entry_free)> entry(archive_entry_new(), archive_entry_free);
    // libarchive can't grow this buffer, and running out of room makes a call below fail. A
    // 10,000-byte file gets 14,096 bytes, which must also hold the zip headers.
    std::string packed(content->size() + 4096, '\0');  // data that can't be compressed only grows a little
    std::size_t size = 0;
    archive_write_set_format_zip(zip.get());
    archive_write_set_format_option(zip.get(), "zip", "compression-level", std::to_string(compressLevel).c_str());
    if (!password.empty()) {
        archive_write_set_format_option(zip.get(), "zip", "encryption", "zipcrypt");
        archive_write_set_passphrase(zip.get(), password.c_str());
    }
    archive_entry_set_pathname(entry.get(), std::filesystem::path(fullPathName).filename().c_str());
    archive_entry_set_filetype(entry.get(), AE_IFREG);
    archive_entry_set_size(entry.get(), static_cast<la_int64_t>(content->size()));
    // The order matters: closing writes the zip directory, so `size` is final only afterwards.
    if (archive_write_open_memory(zip.get(), packed.data(), packed.size(), &size) != ARCHIVE_OK ||
        archive_write_header(zip.get(), entry.get()) != ARCHIVE_OK ||
        archive_write_data(zip.get(), content->data(), content->size()) < 0 ||
        archive_write_close(zip.get()) != ARCHIVE_OK)
        return WhatFailed(zip.get());
    return WriteFile(outputFilename, std::string_view(packed).substr(0, size));
}

template <class Open>
static Result<std::string> FirstFile(const std::string& password, const Open& open) {
    const std::unique_ptr<archive, decltype(&archive_read_free)> zip(archive_read_new(), archive_read_free);
    archive_read_support_format_zip_seekable(zip.get());
    if (!password.empty()) archive_read_add_passphrase(zip.get(), password.c_str());
    // The outcome of opening isn't looked at here; after a failure the first header read isn't
    // ARCHIVE_OK and the loop is skipped.
    open(zip.get());
    archive_entry* entry = nullptr;
    while (archive_read_next_header(zip.get(), &entry) == ARCHIVE_OK) {
        if (archive_entry_filetype(entry) != AE_IFREG) continue;
        std::string content, chunk(1 << 16, '\0');
        la_ssize_t size = 0;
        while ((size = archive_read_data(zip.get(), chunk.data(), chunk.size())) > 0) {
            content.append(chunk, 0, static_cast<std::size_t>(size));
            if (content.size() > kMaxSize) return Error("Failed to extract. Error: too large");
        }
        // A negative size is a read error, so the partial content is dropped. An empty file ends
        // with 0 and succeeds.
        if (size < 0) break;
        return content;
    }
    return WhatFailed(zip.get());
}
Result<std::string> Extract(const std::string& filename, const std::string& password) {
    return FirstFile(password, [&](archive* zip) { archive_read_open_filename(zip, filename.c_str(), 1 << 16); });
}
Result<std::string> ExtractFrom(std::string_view bytes, const std::string& password) {
    return FirstFile(password, [&](archive* zip) { archive_read_open_memory(zip, bytes.data(), bytes.size()); });
}
// The output file is written only after the whole extraction succeeded.
Result<> Extract(const std::string& filename, const std::string& outputFilename, const std::string& password) {
    const Result<std::string> content = Extract(filename, password);
    return content ? WriteFile(outputFilename, *content) : Failure{content.Why()};
}

}  // namespace game::ZQCompress
