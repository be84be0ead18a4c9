// A web server on this machine for tests. It has no thread of its own: the test lets it serve between the frames, so
// that nothing depends on who is faster.
//
//   WebServer server;
//   server.answers["hello"] = {.body = "world"};
//   const auto request = platform::webPost(server.address() + "hello", {});
//   while (!request->done()) { server.serve(); run.frames(1, 0); }
#pragma once

#include <map>
#include <string>
#include <vector>

struct WebAnswer {
  int status = 200;
  std::string body{};
  std::string raw{};  // sent as it stands instead, then the connection closes
  bool held = false;  // until release()
};

class WebServer {
public:
  WebServer() { open(0); }
  ~WebServer() { close(); }
  WebServer(const WebServer&) = delete;

  std::string address() const;     // ends in "/"
  void serve();                    // answers what has arrived; waits at most a moment for it
  void release();                  // sends what was held back
  void close();                    // connections break
  void reopen() { open(m_port); }  // at the same address

  std::map<std::string, WebAnswer> answers;  // by path without the first "/"; others are not found
  struct Request {
    std::string method, path, body;
  };
  std::vector<Request> requests;  // all that came
  std::vector<std::string> bodiesTo(const std::string& path) const;

private:
  struct Connection {
    int socket;
    std::string received{}, waiting{};
    bool last = false;
  };
  void open(int port);
  bool exchange(Connection&);  // false: the connection ends
  void takeRequest(Connection&);
  static void answer(Connection&, const WebAnswer&);

  int m_listener = -1, m_port = 0;
  std::vector<Connection> m_connections;
  std::vector<std::pair<int, WebAnswer>> m_held;  // by socket
};
