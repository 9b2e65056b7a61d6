#define CPPHTTPLIB_OPENSSL_SUPPORT
#include "net/Http.h"
#include "store/DataFolder.h"
#include <doctest/doctest.h>
#include <httplib.h>

namespace {
// Serves on a free port of this machine for as long as it lives.
template <class Server = httplib::Server>
class Serving : public Server {
public:
    using Server::Server;
    ~Serving() {
        this->stop();
        _thread.join();
    }
    std::string Begin(std::string_view scheme = "http", std::string_view host = "127.0.0.1") {
        this->set_keep_alive_max_count(1);  // or it waits for more when it is to stop
        const int port = this->bind_to_any_port("127.0.0.1");
        _thread = std::thread([this] { this->listen_after_bind(); });
        while (!this->is_running()) std::this_thread::yield();
        return Text(scheme, "://", host, ":", port);
    }

private:
    std::thread _thread;
};

HttpReply ReplyTo(HttpRequest request) {
    const auto task = Http::Send(std::move(request));
    while (task.IsRunning()) {
        World::Current().Frame(0.001f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return *task.Answer();
}
}

TEST_CASE("a request arrives as it was built") {
    World world;
    Serving server;
    std::string method, target, kind, body;
    bool hasKind = false;
    server.set_pre_routing_handler([&](const httplib::Request& request, httplib::Response& response) {
        method = request.method;
        target = request.target;
        hasKind = request.has_header("Content-Type");
        kind = request.get_header_value("Content-Type");
        response.status = 404;
        return request.has_header("Content-Length") && request.get_header_value("Content-Length") != "0"
                   ? httplib::Server::HandlerResponse::Unhandled
                   : httplib::Server::HandlerResponse::Handled;
    });
    server.Put(".*", [&](const httplib::Request& request, httplib::Response& response) {
        response.set_content(body = request.body, "text/plain");
    });
    const std::string address = server.Begin();

    CHECK(ReplyTo({.address = address + "/a/../b%2Fc?x=1&"}).status == 404);
    CHECK(target == "/a/../b%2Fc?x=1&");
    CHECK(ReplyTo({.method = "DELETE", .address = address + "/x"}).error == "");
    CHECK(method == "DELETE");
    CHECK(ReplyTo({.method = "POST", .address = address + "/x"}).status == 404);
    CHECK_FALSE(hasKind);

    const std::string bytes("\0{\"a\":1}\r\n", 10);
    const HttpReply reply = ReplyTo({.method = "PUT", .address = address + "/x", .body = bytes});
    CHECK_FALSE(hasKind);
    CHECK(body == bytes);
    CHECK(reply.body == bytes);
    ReplyTo(
        {.method = "PUT", .address = address + "/x", .headers = {{"Content-Type", "application/json"}}, .body = "{}"});
    CHECK(kind == "application/json");
}

TEST_CASE("trouble on the way is told in words and leaves no file") {
    World world;
    Serving server;
    server.Get("/slow", [](const httplib::Request&, httplib::Response&) {
        std::this_thread::sleep_for(std::chrono::milliseconds(300));
    });
    server.Get("/large", [](const httplib::Request&, httplib::Response& response) {
        response.set_content(std::string(5000, 'x'), "text/plain");
    });
    const std::string address = server.Begin();

    const HttpReply late = ReplyTo({.address = address + "/slow", .seconds = 0.1f});
    CHECK(late.isTimeOut);
    CHECK(late.status == 0);
    CHECK(ReplyTo({.address = address + "/large", .mostBytes = 4999, .toFile = "part/x"}).error ==
          "the reply is too large");
    CHECK(ReplyTo({.address = address + "/missing", .toFile = "part/x"}).status == 404);
    CHECK(ReplyTo({.address = "http://127.0.0.1:1", .toFile = "part/x"}).error != "");
    CHECK(ReplyTo({.address = "file:///etc/hostname", .toFile = "part/x"}).status == 0);
    CHECK(DataFolder::List("").empty());

    CHECK(ReplyTo({.address = address + "/large", .toFile = "part/x"}).IsSuccess());
    std::string bytes;
    CHECK(DataFolder::Read("part/x", bytes));
    CHECK(bytes.size() == 5000);
}

TEST_CASE("at most four ask one host at a time, and the others don't run out of time meanwhile") {
    World world;
    Serving server;
    std::atomic<int> now = 0, most = 0;
    server.Get("/", [&](const httplib::Request&, httplib::Response&) {
        most = std::max<int>(most, ++now);
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
        --now;
    });
    const std::string address = server.Begin();
    std::vector<Task<HttpReply>> tasks;
    for (int i = 0; i < 20; ++i) tasks.push_back(Http::Send({.address = address, .seconds = 0.9f}));
    for (const auto& task : tasks)
        while (task.IsRunning()) world.Frame(0.001f);
    CHECK(std::ranges::all_of(tasks, [](const auto& task) { return task.Answer()->IsSuccess(); }));
    CHECK(most == 4);
}

TEST_CASE("a redirect takes no credential elsewhere, and nothing is asked twice") {
    World world;
    Serving home, elsewhere;
    std::string seen;
    elsewhere.Get("/", [&](const httplib::Request& request, httplib::Response&) {
        seen = Text("asked with '", request.get_header_value("Authorization"), "'");
    });
    const std::string other = elsewhere.Begin();
    home.Get("/", [&](const httplib::Request&, httplib::Response& response) { response.set_redirect(other, 307); });
    home.Post("/", [&](const httplib::Request&, httplib::Response& response) { response.set_redirect(other, 307); });
    const std::string address = home.Begin();

    CHECK(ReplyTo({.method = "POST", .address = address, .headers = {{"Authorization", "Bearer x"}}, .body = "secret"})
              .status == 307);
    CHECK(seen == "");
    CHECK(ReplyTo({.address = address, .headers = {{"Authorization", "Bearer x"}}}).IsSuccess());
    CHECK(seen == "asked with ''");
}

TEST_CASE("only a server with a trusted certificate for its name is asked") {
    World world;
    const std::string key = DataFolder::Path() + "/key.pem", certificate = DataFolder::Path() + "/certificate.pem";
    REQUIRE(std::system(Text("openssl req -x509 -newkey rsa:2048 -nodes -days 1 -subj /CN=localhost -addext "
                             "subjectAltName=DNS:localhost -keyout ",
                             key, " -out ", certificate, " 2>/dev/null")
                            .c_str()) == 0);
    Serving plain;
    Serving<httplib::SSLServer> server(certificate.c_str(), key.c_str());
    int asked = 0;
    plain.Get("/", [&](const httplib::Request&, httplib::Response&) { ++asked; });
    server.Get("/", [&](const httplib::Request&, httplib::Response&) { ++asked; });
    const std::string unsafe = plain.Begin();
    server.Get("/unsafe", [&](const httplib::Request&, httplib::Response& response) { response.set_redirect(unsafe); });
    const std::string address = server.Begin("https", "localhost");

    CHECK(ReplyTo({.address = address}).status == 0);
    Http::certificates = certificate;
    CHECK(ReplyTo({.address = Text("https://127.0.0.1", address.substr(address.rfind(':')))}).status == 0);
    CHECK(ReplyTo({.address = address + "/unsafe"}).status == 0);
    CHECK(asked == 0);
    CHECK(ReplyTo({.address = address}).IsSuccess());
    CHECK(asked == 1);
    Http::certificates.clear();
}
