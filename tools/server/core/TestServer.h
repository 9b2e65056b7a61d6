#pragma once
#include "Backend.h"
#include <condition_variable>
#include <mutex>
#include <thread>

namespace httplib {
class Server;
struct Request;
struct Response;
}

// What goes wrong with the next requests whose method and target begin with these words: "PUT /v2/storage".
struct Fault {
    std::string request;
    int times = 1;
    bool isHeld = false;               // until the server is told to let go
    std::optional<ServerReply> reply;  // in place of the true one
    bool isCarriedOut = false;         // in spite of such a reply
    bool isCut = false;                // the connection ends halfway through the reply
    std::string cookie;
};

// A game server on this machine only, for as long as the object lives.
class TestServer {
public:
    explicit TestServer(int port = 0, bool keepsRequests = true);  // 0: a free one. Throws when it is taken.
    ~TestServer();

    int Port() const { return _port; }
    std::string Settings() const;  // for a game that is to use it

    // The server waits for as long as the answer lives: server.Data()->RevokeTokens().
    struct Access {
        std::unique_lock<std::mutex> lock;
        Backend* backend;
        Backend* operator->() const { return backend; }
    };
    Access Data() { return {std::unique_lock(_mutex), &_backend}; }

    void Add(Fault fault);
    void Mend();  // forgets all faults, and lets go of what they hold
    std::vector<ServerRequest> Requests(std::string_view beginning = "") const;

private:
    void Serve(const httplib::Request& raw, httplib::Response& response);
    Fault TakeFault(const ServerRequest& request);

    mutable std::mutex _mutex;
    std::condition_variable _isMended;
    int _mendings = 0;
    Backend _backend;
    std::vector<Fault> _faults;
    const bool _keepsRequests;
    std::vector<ServerRequest> _requests;
    std::unique_ptr<httplib::Server> _server;
    int _port;
    std::thread _thread;
};
