// As the packaged library was built.
#define CPPHTTPLIB_OPENSSL_SUPPORT
#define CPPHTTPLIB_ZLIB_SUPPORT
#include "TestServer.h"
#include "platform/Device.h"
#include <httplib.h>

constexpr const char* Host = "127.0.0.1";

static bool Begins(const ServerRequest& request, std::string_view words) {
    return Text(request.method, " ", request.target).starts_with(words);
}

TestServer::TestServer(int port, bool keepsRequests)
    : _keepsRequests(keepsRequests), _server(std::make_unique<httplib::Server>()) {
    _backend.serverKey = Device::NewId();
    const httplib::Server::Handler serve = [this](const auto& request, auto& response) { Serve(request, response); };
    _server->Get(".*", serve).Post(".*", serve).Put(".*", serve).Delete(".*", serve);
    _server->set_keep_alive_max_count(1);  // or it waits for more when it is to stop
    _server->set_tcp_nodelay(true);
    _server->set_socket_options([](socket_t socket) {  // by default a second server could share the port
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    _port = port == 0 ? _server->bind_to_any_port(Host) : _server->bind_to_port(Host, port) ? port : -1;
    if (_port < 0) throw std::runtime_error(Text("port ", port, " is taken"));
    _thread = std::thread([this] { _server->listen_after_bind(); });
    while (!_server->is_running()) std::this_thread::yield();
}

TestServer::~TestServer() {
    Mend();
    _server->stop();
    _thread.join();
}

std::string TestServer::Settings() const {
    const std::lock_guard lock(_mutex);
    return Text(R"({"NakamaServerSettings": {"customEnv": "Local", "environments": [{"type": "Local", )",
                R"("scheme": "http", "host": ")", Host, R"(", "port": )", _port, R"(, "serverKey": ")",
                _backend.serverKey, "\"}]}}\n");
}

void TestServer::Add(Fault fault) {
    const std::lock_guard lock(_mutex);
    _faults.push_back(std::move(fault));
}

void TestServer::Mend() {
    const std::lock_guard lock(_mutex);
    _faults.clear();
    ++_mendings;
    _isMended.notify_all();
}

std::vector<ServerRequest> TestServer::Requests(std::string_view beginning) const {
    const std::lock_guard lock(_mutex);
    std::vector<ServerRequest> found;
    for (const ServerRequest& request : _requests)
        if (Begins(request, beginning)) found.push_back(request);
    return found;
}

Fault TestServer::TakeFault(const ServerRequest& request) {
    for (Fault& fault : _faults) {
        if (fault.times == 0 || !Begins(request, fault.request)) continue;
        --fault.times;
        return fault;
    }
    return {};
}

void TestServer::Serve(const httplib::Request& raw, httplib::Response& response) {
    const ServerRequest request{raw.method, raw.target, {raw.headers.begin(), raw.headers.end()}, raw.body};
    std::unique_lock lock(_mutex);
    if (_keepsRequests) _requests.push_back(request);
    const Fault fault = TakeFault(request);
    if (fault.isHeld) _isMended.wait(lock, [this, before = _mendings] { return _mendings != before; });

    ServerReply reply;
    if (!fault.reply || fault.isCarriedOut) reply = _backend.Answer(request);
    if (fault.reply) reply = *fault.reply;
    response.status = reply.status;
    if (!fault.cookie.empty()) response.set_header("Set-Cookie", fault.cookie);
    if (!fault.isCut) return response.set_content(reply.body, "application/json");

    const auto sendHalf = [body = reply.body](size_t, size_t, httplib::DataSink& sink) {
        sink.write(body.data(), body.size() / 2);
        return false;
    };
    response.set_content_provider(reply.body.size(), "application/json", sendHalf);
}
