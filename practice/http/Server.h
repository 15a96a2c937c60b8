#pragma once

#include "platform/net/Http.h"

#include <functional>
#include <map>
#include <memory>
#include <string>

namespace practice {

// Named values of a query or a form.
class Fields : public platform::HttpFields {
public:
    using vector::vector;
    std::string operator[](std::string_view name) const; // the first of that name, or nothing
    Fields& operator+=(const platform::HttpFields& more);
};

struct Request {
    std::string verb; // what the sender means: a POST may stand for a PUT or DELETE
    std::string path, query, body;
    std::map<std::string, std::string> headers; // names in lower case
    Fields fields;                              // of the query, then of the form in the body
    bool isPost = false;
};

struct Reply {
    int status = 200;
    std::string body;
    std::string type = "application/json";
    std::string location; // where a browser goes next
    double delay = 0;     // seconds of the game's clock until it is sent
    bool cut = false;     // closes the connection instead of answering
};

// An HTTP/1.1 server on a free port of this machine alone. It works only inside poll() and never blocks.
class Server {
public:
    using Handler = std::function<Reply(const Request&)>;
    Server(Handler handler, std::function<double()> now, int port = 0);
    ~Server();

    int port() const;
    bool poll(); // tells whether anything moved
    void openShortcut();

private:
    struct Inside;
    std::unique_ptr<Inside> inside_;
};

} // namespace practice
