// Gives each run of the test program a temporary folder of its own, so that several can run at once.
#include <cstdlib>
#include <filesystem>

static const struct TemporaryFolder {
    std::string path = std::filesystem::temp_directory_path() / "client_tests-XXXXXX";

    TemporaryFolder() {
        if (!::mkdtemp(path.data())) std::abort();
        for (const char* const setting : {"TMPDIR", "TEST_TMPDIR"}) ::setenv(setting, path.c_str(), 1);
    }
    ~TemporaryFolder() {
        std::error_code failure;
        std::filesystem::remove_all(path, failure);
    }
} s_folder;
