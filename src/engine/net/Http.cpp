#include "net/Http.h"
#include "store/DataFolder.h"
#include <atomic>
#include <cmath>
#include <cstdio>
#include <curl/curl.h>
#include <mutex>
#include <thread>

constexpr int MostPerHost = 4;

namespace {
// One request on its way through the worker.
struct Transfer {
    ~Transfer() { curl_slist_free_all(headers); }

    HttpRequest request;
    std::string path;  // of the file that the reply goes to
    std::string certificates;
    HttpReply reply;
    size_t received = 0;
    std::FILE* file = nullptr;
    curl_slist* headers = nullptr;
    char error[CURL_ERROR_SIZE] = "";
    std::atomic<bool> isDone = false, isUnwanted = false;
};

std::string_view HostOf(const Transfer& transfer) {
    const std::string_view address = transfer.request.address;
    return address.substr(0, address.find('/', std::string_view("https://").size()));
}

// Runs all transfers on a thread of its own. Everything but the queue belongs to that thread.
class HttpWorker {
public:
    HttpWorker() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        _multi = curl_multi_init();
        curl_multi_setopt(_multi, CURLMOPT_PIPELINING, static_cast<long>(CURLPIPE_NOTHING));
        _thread = std::jthread([this](std::stop_token gameEnds) { Work(gameEnds); });
    }
    ~HttpWorker() {
        _thread.request_stop();
        curl_multi_wakeup(_multi);
        _thread.join();
        while (!_running.empty()) Finish(_running.begin()->first, CURLE_ABORTED_BY_CALLBACK);
        curl_multi_cleanup(_multi);
    }

    void Start(std::shared_ptr<Transfer> transfer) {
        const std::lock_guard lock(_mutex);
        _waiting.push_back(std::move(transfer));
        curl_multi_wakeup(_multi);
    }

private:
    void Work(const std::stop_token& gameEnds) {
        while (!gameEnds.stop_requested()) {
            int running = 0, left = 0;
            curl_multi_perform(_multi, &running);
            while (const CURLMsg* message = curl_multi_info_read(_multi, &left))
                if (message->msg == CURLMSG_DONE) Finish(message->easy_handle, message->data.result);
            BeginDue();
            curl_multi_poll(_multi, nullptr, 0, 1000, nullptr);
        }
    }

    void BeginDue() {
        while (auto next = TakeDue()) Begin(std::move(next));
    }

    // A request's time runs from the moment when it has a connection, so the others of its host wait here.
    std::shared_ptr<Transfer> TakeDue() {
        const std::lock_guard lock(_mutex);
        const auto hasRoom = [this](const auto& transfer) {
            const auto isOfHost = [&](const auto& other) { return HostOf(*other.second) == HostOf(*transfer); };
            return std::ranges::count_if(_running, isOfHost) < MostPerHost;
        };
        const auto next = std::ranges::find_if(_waiting, hasRoom);
        if (next == _waiting.end()) return nullptr;
        auto due = std::move(*next);
        _waiting.erase(next);
        return due;
    }

    void Begin(std::shared_ptr<Transfer> transfer);

    void Finish(CURL* handle, CURLcode result) {
        const auto transfer = _running.extract(handle).mapped();
        HttpReply& reply = transfer->reply;
        long status = 0;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        curl_header* cookie = nullptr;
        while (curl_easy_header(handle, "Set-Cookie", reply.cookies.size(), CURLH_HEADER, -1, &cookie) == CURLHE_OK)
            reply.cookies.emplace_back(cookie->value);
        curl_multi_remove_handle(_multi, handle);
        curl_easy_cleanup(handle);

        if (transfer->file && std::fclose(transfer->file) != 0 && result == CURLE_OK) result = CURLE_WRITE_ERROR;
        if (result == CURLE_OK) {
            reply.status = static_cast<int>(status);
        } else {
            reply.body.clear();
            reply.isTimeOut = result == CURLE_OPERATION_TIMEDOUT;
            if (reply.error.empty()) reply.error = transfer->error[0] ? transfer->error : curl_easy_strerror(result);
        }
        if (transfer->file && !reply.IsSuccess()) std::remove(transfer->path.c_str());
        transfer->isDone = true;
    }

    CURLM* _multi;
    std::map<CURL*, std::shared_ptr<Transfer>> _running;
    std::mutex _mutex;
    std::vector<std::shared_ptr<Transfer>> _waiting;
    std::jthread _thread;
};
}

static size_t Receive(const char* bytes, size_t, size_t count, void* owner) {
    Transfer& transfer = *static_cast<Transfer*>(owner);
    transfer.received += count;
    if (transfer.received > transfer.request.mostBytes) {
        transfer.reply.error = "the reply is too large";
        return 0;
    }
    if (transfer.file) return std::fwrite(bytes, 1, count, transfer.file);
    transfer.reply.body.append(bytes, count);
    return count;
}

static int IsUnwanted(void* owner, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
    return static_cast<Transfer*>(owner)->isUnwanted;
}

void HttpWorker::Begin(std::shared_ptr<Transfer> transfer) {
    const HttpRequest& request = transfer->request;
    CURL* handle = curl_easy_init();
    const auto set = [handle](CURLoption option, auto value) { curl_easy_setopt(handle, option, value); };
    set(CURLOPT_URL, request.address.c_str());
    set(CURLOPT_PATH_AS_IS, 1l);
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, request.address.starts_with("https") ? "https" : "http,https");
    set(CURLOPT_FOLLOWLOCATION, request.method == "GET" ? 1l : 0l);
    set(CURLOPT_MAXREDIRS, 10l);
    set(CURLOPT_TIMEOUT_MS, std::max(1l, std::lround(request.seconds * 1000)));
    set(CURLOPT_NOSIGNAL, 1l);
    set(CURLOPT_ERRORBUFFER, transfer->error);
    if (request.acceptsGzip) set(CURLOPT_ACCEPT_ENCODING, "gzip, deflate");
    if (!transfer->certificates.empty()) set(CURLOPT_CAINFO, transfer->certificates.c_str());

    if (request.body) {
        set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body->size()));
        set(CURLOPT_POSTFIELDS, request.body->data());
    } else if (request.method == "HEAD") {
        set(CURLOPT_NOBODY, 1l);
    } else if (request.method == "POST" || request.method == "PUT") {
        set(CURLOPT_POSTFIELDS, "");  // tells the server that there are no bytes to wait for
    }
    if (request.method != "GET" || request.body) set(CURLOPT_CUSTOMREQUEST, request.method.c_str());

    // Not sent unless given.
    for (const char* unasked : {"Content-Type:", "Expect:"})
        transfer->headers = curl_slist_append(transfer->headers, unasked);
    for (const auto& [name, value] : request.headers)
        transfer->headers = curl_slist_append(
            transfer->headers, value.empty() ? Text(name, ";").c_str() : Text(name, ": ", value).c_str());
    set(CURLOPT_HTTPHEADER, transfer->headers);

    set(CURLOPT_WRITEFUNCTION, &Receive);
    set(CURLOPT_WRITEDATA, transfer.get());
    set(CURLOPT_XFERINFOFUNCTION, &IsUnwanted);
    set(CURLOPT_XFERINFODATA, transfer.get());
    set(CURLOPT_NOPROGRESS, 0l);

    _running[handle] = transfer;
    if (!transfer->path.empty() && !(transfer->file = std::fopen(transfer->path.c_str(), "wb"))) {
        transfer->reply.error = "the file can't be written";
        return Finish(handle, CURLE_WRITE_ERROR);
    }
    curl_multi_add_handle(_multi, handle);
}

static HttpWorker& Worker() {
    static HttpWorker worker;
    return worker;
}

static std::function<bool(const HttpRequest&, HttpReply&)> answerer;
void Http::Answer(std::function<bool(const HttpRequest&, HttpReply&)> script) { answerer = std::move(script); }

namespace {
// Whoever waits may go before the answer comes.
struct Asker {
    Asker() { ++count; }
    ~Asker() {
        transfer->isUnwanted = true;
        --count;
    }
    std::shared_ptr<Transfer> transfer = std::make_shared<Transfer>();
    static inline int count = 0;
};
}

int Http::UnderWay() { return Asker::count; }

Task<HttpReply> Http::Send(HttpRequest request) {
    if (answerer) {
        HttpReply reply;
        const bool isAnswered = answerer(request, reply);
        if (isAnswered && !request.toFile.empty() && reply.IsSuccess())
            DataFolder::Write(request.toFile, std::exchange(reply.body, {}));
        if (!isAnswered) reply = {.error = "no server answers"};
        co_await NextFrame();
        co_return reply;
    }
    const Asker asker;
    Transfer& transfer = *asker.transfer;
    transfer.request = std::move(request);
    transfer.certificates = certificates;
    if (const std::string& file = transfer.request.toFile; !file.empty()) {
        if (!DataFolder::Write(file, "")) co_return HttpReply{.error = "the file can't be written"};
        transfer.path = DataFolder::PathOf(file);
    }
    Worker().Start(asker.transfer);
    co_await Until([&transfer] { return transfer.isDone.load(); });
    co_return std::move(transfer.reply);
}
