/*
 * Sends web requests in the background with libcurl and hands back their answers. send() copies
 * the settings into a Transfer, which the request shares with the single WebThread. The thread
 * drives all transfers through one multi handle; the callbacks collect headers and body in
 * `fetched`, and End completes it, wakes a waiting caller and posts Finish. Finish moves the
 * result into `answer` and sets `done`, from which point the getters show it. wait() calls Finish
 * itself, and cancelling sets `done` first and leaves the cleanup to the thread.
 */
#include "engine/WebRequest.h"

#include <curl/curl.h>
#include <strings.h>

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <filesystem>
#include <fstream>
#include <map>
#include <mutex>
#include <thread>

#include "engine/Frame.h"

namespace engine {

// An empty `error` means success. With a status of 400 or more both `error` and `body` can be
// filled, so the server's explanation stays readable. Status 0 means that no answer came.
struct WebAnswer {
    int status = 0;
    std::string error;
    std::string body;
    std::vector<std::pair<std::string, std::string>> headers;
};

// Shared by the request's thread and its owner. `fetched` belongs to the thread until `arrived` is set. Once `done` is
// set, `answer` never changes and anyone may read it.
struct WebRequest::Transfer {
    // Copies made by send() and left unchanged afterwards. libcurl keeps pointers into `body`, so
    // it must not be changed or freed while the transfer runs.
    std::string url, method, body, file;
    std::vector<std::pair<std::string, std::string>> headers;
    double timeout = 0;
    int patience = 0;
    std::size_t maxSize = 0;

    // Atomic because the owner reads them for its progress while the thread is still writing.
    std::atomic<std::uint64_t> received = 0, expected = 0;
    WebAnswer fetched;
    std::ofstream stream;
    std::string statusLine;
    // Separates the size limit from a failed write, since TakeBody reports both to libcurl by
    // returning 0.
    bool tooLarge = false;

    std::mutex mutex;
    std::condition_variable arrival;
    bool arrived = false;
    // Set only under the mutex, so that Finish and Abort can't both win, but atomic so that it can
    // be read without locking.
    std::atomic<bool> done = false;
    WebAnswer answer;

    void Arrive() {
        const std::lock_guard lock(mutex);
        arrived = true;
        arrival.notify_all();
    }
    // May be called twice, by wait() and by the posted call, or after Abort; the first to set
    // `done` decides the answer. The move comes before `done`, so whoever sees the flag finds a
    // complete answer.
    void Finish() {
        const std::lock_guard lock(mutex);
        if (done) return;
        answer = std::move(fetched);
        done = true;
    }
    // Doesn't stop libcurl. The caller has to wake the thread, which ends the handle in
    // EndAborted. What the thread collects afterwards is ignored, because Finish finds `done` set.
    bool Abort() {  // false: it had ended already
        const std::lock_guard lock(mutex);
        if (done) return false;
        answer.error = "User Aborted";
        return done = true;
    }
    void WaitForArrival() {
        std::unique_lock lock(mutex);
        // Also accepts `done`, so waiting for a request that was already cancelled returns at
        // once.
        arrival.wait(lock, [this] { return arrived || done; });
    }
    // In the same folder as the target, so that a rename is enough to put the finished file in
    // place and an incomplete one never carries the final name.
    std::string FileBeside() const { return file + ".part"; }
};

// Runs all requests on one thread. At exit, the thread lives as long as a request still refers to it.
class WebThread {
public:
    using TransferPtr = std::shared_ptr<WebRequest::Transfer>;

    static std::shared_ptr<WebThread> Get() {
        static const auto thread = std::make_shared<WebThread>();
        return thread;
    }
    WebThread() : m_thread([this] { Run(); }) {}
    // The flag comes before the wakeup, or the thread could go back to sleep for up to a second.
    // The multi handle is freed only after the join, because Run uses it until its end.
    ~WebThread() {
        m_ending = true;
        curl_multi_wakeup(m_multi);
        m_thread.join();
        curl_multi_cleanup(m_multi);
    }

    // The wakeup interrupts curl_multi_poll; without it a new request could wait up to a second
    // before it begins.
    void Add(TransferPtr transfer) {
        const std::lock_guard lock(m_mutex);
        m_new.push_back(std::move(transfer));
        curl_multi_wakeup(m_multi);
    }
    void Wake() { curl_multi_wakeup(m_multi); }

private:
    // Keeps the transfer alive while libcurl holds plain pointers to it, even if the request was
    // destroyed. libcurl doesn't copy the header list either, so that is freed only in End.
    struct Running {
        TransferPtr transfer;
        curl_slist* headers = nullptr;
    };

    static CURLM* Start() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        return curl_multi_init();
    }

    // Each round takes over new requests, ends cancelled ones, lets libcurl work without blocking,
    // collects finished handles and then sleeps until there is network activity, a wakeup or a
    // second has passed. When the thread ends, the transfers still running are ended as aborted,
    // so their handles and partial files are cleaned up.
    void Run() {
        while (!m_ending) {
            std::vector<TransferPtr> added;
            {
                // Held only for the swap, so Add doesn't have to wait for network work.
                const std::lock_guard lock(m_mutex);
                added.swap(m_new);
            }
            EndAborted();  // first, because a new request may write the same file
            for (TransferPtr& transfer : added) {
                // A request cancelled before its turn is dropped without ever getting a handle.
                if (!transfer->done) Begin(std::move(transfer));
            }
            int count = 0;
            curl_multi_perform(m_multi, &count);
            while (const CURLMsg* message = curl_multi_info_read(m_multi, &count)) {
                if (message->msg == CURLMSG_DONE) End(message->easy_handle, message->data.result);
            }
            curl_multi_poll(m_multi, nullptr, 0, 1000, nullptr);
        }
        while (!m_running.empty()) End(m_running.begin()->first, CURLE_ABORTED_BY_CALLBACK);
    }

    void EndAborted() {
        for (auto at = m_running.begin(); at != m_running.end();) {
            CURL* const handle = at->first;
            const bool aborted = at->second.transfer->done;
            // Moves on before End erases the entry; a map keeps its other iterators valid.
            ++at;
            if (aborted) End(handle, CURLE_ABORTED_BY_CALLBACK);
        }
    }

    void Begin(TransferPtr transfer) {
        // Taken before the pointer is moved into m_running. It stays valid, since the object
        // itself doesn't move.
        WebRequest::Transfer& asked = *transfer;
        CURL* const handle = curl_easy_init();
        Running& running = m_running[handle] = {std::move(transfer)};
        curl_easy_setopt(handle, CURLOPT_URL, asked.url.c_str());
        curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https,file");
        curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");  // no redirection to local files
        curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 10L);
        curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);  // a slow name lookup mustn't hold up other requests
        // Seconds to milliseconds: 1.5 becomes 1500. For libcurl 0 means no limit on the total
        // time.
        curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, static_cast<long>(asked.timeout * 1000));
        curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, static_cast<long>(asked.patience));
        // Together with the next option this ends a transfer that stays below one byte per second
        // for `patience` seconds. A long download goes on as long as data keeps coming and the
        // total timeout allows it.
        curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
        curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, static_cast<long>(asked.patience));
        if (asked.method == "HEAD") {
            // Setting only the method name would leave libcurl waiting for a body that a HEAD
            // answer doesn't have.
            curl_easy_setopt(handle, CURLOPT_NOBODY, 1L);
        } else if (asked.method != "GET" || !asked.body.empty()) {
            // Given explicitly because the body may contain zero bytes, at which libcurl would
            // otherwise stop.
            curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(asked.body.size()));
            curl_easy_setopt(handle, CURLOPT_POSTFIELDS, asked.body.data());
            // POSTFIELDS already makes it a POST; other methods replace only the name. A plain
            // POST isn't set by name, because a custom name would also be kept after redirections
            // that should continue as GET.
            curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, asked.method == "POST" ? nullptr : asked.method.c_str());
            // Turns off the header "Expect", which costs a second if the server doesn't answer it.
            running.headers = curl_slist_append(running.headers, "Expect:");
        }
        for (const auto& [name, value] : asked.headers) {
            if ((name + value).find_first_of("\r\n") != std::string::npos) continue;  // would add another header
            // For libcurl "Name:" removes a header, while "Name;" sends it with an empty value.
            running.headers = curl_slist_append(running.headers, (name + (value.empty() ? ";" : ": ") + value).c_str());
        }
        curl_easy_setopt(handle, CURLOPT_HTTPHEADER, running.headers);
        curl_easy_setopt(handle, CURLOPT_HEADERFUNCTION, &TakeHeader);
        curl_easy_setopt(handle, CURLOPT_HEADERDATA, &asked);
        curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &TakeBody);
        curl_easy_setopt(handle, CURLOPT_WRITEDATA, &asked);
        curl_easy_setopt(handle, CURLOPT_XFERINFOFUNCTION, &TakeProgress);
        curl_easy_setopt(handle, CURLOPT_XFERINFODATA, &asked);
        // libcurl doesn't call the progress function unless this is switched off.
        curl_easy_setopt(handle, CURLOPT_NOPROGRESS, 0L);
        if (!asked.file.empty()) {
            std::error_code failure;
            // A failure isn't handled here: the file then can't be opened, and the first write or
            // KeepFile reports it.
            std::filesystem::create_directories(std::filesystem::path(asked.file).parent_path(), failure);
            asked.stream.open(asked.FileBeside(), std::ios::binary | std::ios::trunc);
        }
        curl_multi_add_handle(m_multi, handle);
    }

    // Runs on the thread for finished, failed and aborted transfers alike. The file is settled
    // before Arrive, so that a caller woken by it finds the file in place and the error final.
    void End(CURL* handle, CURLcode result) {
        const auto found = m_running.find(handle);
        // A copy, because the entry that holds the other pointer is erased below while the
        // transfer is still needed.
        const TransferPtr transfer = found->second.transfer;
        WebAnswer& answer = transfer->fetched;
        long status = 0;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        if (result == CURLE_OK && status == 0) status = 200;  // a local file has no status
        answer.status = static_cast<int>(status);
        // Checked first: libcurl itself would only report a general write error.
        if (transfer->tooLarge) {
            answer.error = "The answer is larger than allowed";
        } else if (result != CURLE_OK) {
            answer.error = curl_easy_strerror(result);
        } else if (status >= 400) {
            // The server's own words, such as "HTTP/1.1 404 Not Found".
            answer.error = transfer->statusLine;
        }
        if (!transfer->file.empty()) KeepFile(*transfer);
        // The handle has to leave the multi handle before it is freed, and the header list must
        // outlive the handle.
        curl_multi_remove_handle(m_multi, handle);
        curl_easy_cleanup(handle);
        curl_slist_free_all(found->second.headers);
        m_running.erase(found);
        transfer->Arrive();
        if (!m_ending) post([transfer] { transfer->Finish(); });
    }

    // Any error, a status of 400 or more included, removes the partial file and leaves an existing
    // target as it was.
    static void KeepFile(WebRequest::Transfer& transfer) {
        std::error_code failure;
        // Closing writes out what is still buffered, so a full disk may show only now. The stream
        // is therefore tested afterwards.
        transfer.stream.close();
        if (transfer.fetched.error.empty() && transfer.stream) {
            std::filesystem::rename(transfer.FileBeside(), transfer.file, failure);
            if (!failure) return;
        }
        if (transfer.fetched.error.empty()) transfer.fetched.error = "Cannot write " + transfer.file;
        std::filesystem::remove(transfer.FileBeside(), failure);
    }

    // libcurl calls this once for each header line. It passes an element size of 1, so the next
    // parameter is the length in bytes. A return value other than that length would abort the
    // transfer.
    static std::size_t TakeHeader(char* data, std::size_t, std::size_t size, void* to) {
        auto& transfer = *static_cast<WebRequest::Transfer*>(to);
        std::string_view line(data, size);
        while (!line.empty() && (line.back() == '\r' || line.back() == '\n' || line.back() == ' '))
            line.remove_suffix(1);
        if (line.starts_with("HTTP/")) {  // also after a redirection, whose headers no longer count
            transfer.statusLine = line;
            transfer.fetched.headers.clear();
        } else if (const auto colon = line.find(':'); colon != line.npos) {
            // For a header without a value the search finds nothing; the limit then gives an empty
            // value, where substr would throw.
            const auto value = std::min(line.find_first_not_of(" \t", colon + 1), line.size());
            transfer.fetched.headers.emplace_back(line.substr(0, colon), line.substr(value));
        }
        return size;
    }

    // Called with pieces of any size. If 900 of 1000 allowed bytes are there and 200 more come,
    // the whole piece is refused. Returning less than `size` makes libcurl end the transfer with
    // an error.
    static std::size_t TakeBody(char* data, std::size_t, std::size_t size, void* to) {
        auto& transfer = *static_cast<WebRequest::Transfer*>(to);
        if (transfer.received + size > transfer.maxSize) {
            transfer.tooLarge = true;
            return 0;
        }
        transfer.received += size;
        if (transfer.file.empty()) {
            transfer.fetched.body.append(data, size);
        } else if (!transfer.stream.write(data, static_cast<std::streamsize>(size))) {
            return 0;
        }
        return size;
    }

    // The expected size is 0 while the server hasn't told it. A result other than 0 would abort
    // the transfer.
    static int TakeProgress(void* to, curl_off_t expected, curl_off_t, curl_off_t, curl_off_t) {
        auto& transfer = *static_cast<WebRequest::Transfer*>(to);
        transfer.expected = static_cast<std::uint64_t>(expected);
        return 0;
    }

    // The first member, so it exists before the thread starts to use it.
    CURLM* const m_multi = Start();
    std::mutex m_mutex;
    std::vector<TransferPtr> m_new;
    std::map<CURL*, Running> m_running;  // used only by the thread
    std::atomic<bool> m_ending = false;
    // Must stay the last member: it starts Run at once, which uses all the others.
    std::thread m_thread;
};

// One digit for each half of the byte: 0xE9 becomes "%E9".
static std::string& AppendEscaped(std::string& text, unsigned char byte) {
    constexpr char digits[] = "0123456789ABCDEF";
    return text.append({'%', digits[byte >> 4], digits[byte & 15]});
}

// Escapes only what no address may contain: file names come with spaces and letters of all languages.
static std::string WithoutBadCharacters(std::string_view url) {
    std::string sound;
    for (const char c : url) {
        const auto byte = static_cast<unsigned char>(c);
        // A percent sign passes unchanged, so parts that are already escaped aren't escaped again:
        // "a b%20c" becomes "a%20b%20c". Letters outside ASCII are escaped byte by byte.
        byte > ' ' && byte < 0x7F ? sound += c : AppendEscaped(sound, byte);
    }
    return sound;
}

// Swaps instead of dropping the old transfer: it moves to `other`, whose destructor aborts it.
WebRequest::Sent& WebRequest::Sent::operator=(Sent&& other) noexcept {
    thread.swap(other.thread);
    transfer.swap(other.transfer);
    return *this;
}
// A request that is destroyed cancels its transfer. After a move or once the transfer is done
// there is nothing to abort, and the thread isn't woken.
WebRequest::Sent::~Sent() {
    if (transfer && transfer->Abort()) thread->Wake();
}

WebRequest::WebRequest(std::string url, std::string method) : url(std::move(url)), method(std::move(method)) {}

WebRequest WebRequest::post(std::string url, std::string body, std::string_view contentType) {
    WebRequest request(std::move(url), "POST");
    request.body = std::move(body);
    request.headers.emplace_back("Content-Type", contentType);
    return request;
}

// Works on copies, so the request may be changed and sent again. An earlier transfer that is still
// running ends up in `sent` and is aborted when this method returns.
Wait WebRequest::send() {
    Sent sent;
    sent.thread = WebThread::Get();
    sent.transfer = std::make_shared<Transfer>();
    sent.transfer->url = WithoutBadCharacters(url);
    sent.transfer->method = method;
    sent.transfer->body = body;
    sent.transfer->headers = headers;
    sent.transfer->timeout = timeout;
    sent.transfer->patience = patience;
    sent.transfer->file = file;
    // Without a limit of its own, an answer may have 64 MiB in memory or 1 GiB in a file.
    sent.transfer->maxSize = maxSize > 0 ? maxSize : file.empty() ? 64u << 20 : 1u << 30;
    m_sent = std::move(sent);
    m_sent.thread->Add(m_sent.transfer);
    return done();
}

Wait WebRequest::done() const {
    // Holds the transfer rather than the request, so it refers to this sending even if the request
    // is sent again or destroyed; both set `done` by aborting. If nothing was sent, the condition
    // stays false.
    return until([transfer = m_sent.transfer] { return transfer && transfer->done; });
}

// Blocks the calling thread, and sends the request first if that hasn't happened. Calling Finish
// here makes the answer readable on return, without depending on the posted call.
void WebRequest::wait() {
    if (!m_sent.transfer) send();
    m_sent.transfer->WaitForArrival();
    m_sent.transfer->Finish();
}

// The transfer is kept, so the request then counts as done, with the error "User Aborted".
void WebRequest::cancel() {
    if (m_sent.transfer && m_sent.transfer->Abort()) m_sent.thread->Wake();
}

bool WebRequest::isDone() const {
    return m_sent.transfer && m_sent.transfer->done;
}
std::uint64_t WebRequest::receivedBytes() const {
    return m_sent.transfer ? m_sent.transfer->received.load() : 0;
}
// 250 of 1000 bytes give 0.25. While the size is unknown it stays 0 until the end, and a failed
// request falls back to 0.
float WebRequest::progress() const {
    if (isDone()) return ok() ? 1 : 0;
    const std::uint64_t expected = m_sent.transfer ? m_sent.transfer->expected.load() : 0;
    return expected ? static_cast<float>(receivedBytes()) / static_cast<float>(expected) : 0;
}

// Before the end it gives an empty answer instead of touching what the thread is writing.
// References and views from the getters last until the request is sent again or destroyed.
const WebAnswer& WebRequest::Answer() const {
    static const WebAnswer none;
    return isDone() ? m_sent.transfer->answer : none;
}
bool WebRequest::ok() const {
    // isDone is needed as well, because the empty answer of an unfinished request has no error
    // either.
    return isDone() && Answer().error.empty();
}
const std::string& WebRequest::error() const {
    return Answer().error;
}
int WebRequest::status() const {
    return Answer().status;
}
const std::string& WebRequest::text() const {
    return Answer().body;
}
// A view of the body without a copy. It is empty for a request that writes to a file.
std::span<const std::uint8_t> WebRequest::bytes() const {
    return {reinterpret_cast<const std::uint8_t*>(text().data()), text().size()};
}
std::string_view WebRequest::header(std::string_view name) const {
    for (const auto& [known, value] : Answer().headers) {
        // Header names ignore case. Comparing the lengths first keeps "Content" from matching
        // "Content-Type". The first match counts, and a missing header looks the same as an empty
        // one.
        if (known.size() == name.size() && strncasecmp(known.data(), name.data(), name.size()) == 0) return value;
    }
    return {};
}

// For a single part of an address, such as a query value, not for a whole one: separators are
// escaped too, so "a&b/c" becomes "a%26b%2Fc".
std::string escapeUrl(std::string_view text) {
    std::string escaped;
    for (const char c : text) {
        const bool plain = (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') ||
                           std::string_view("-_.~").find(c) != std::string_view::npos;
        plain ? escaped += c : AppendEscaped(escaped, static_cast<unsigned char>(c));
    }
    return escaped;
}

}  // namespace engine
