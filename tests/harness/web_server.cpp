/*
 * Speaks just enough HTTP over non-blocking sockets for a test to play the server. Each serve()
 * polls, accepts newcomers and gives every connection one exchange: what arrives gathers in
 * received until takeRequest can cut out a whole request, and its answer is added to waiting, from
 * which exchange sends as much as the socket takes. Held answers wait under their socket's number
 * until release() moves them to waiting.
 */
#include "harness/web_server.h"

#include <arpa/inet.h>
#include <poll.h>
#include <strings.h>
#include <sys/socket.h>
#include <unistd.h>
#include <algorithm>
#include <cstdlib>
#include <stdexcept>

namespace {

constexpr int patienceMs = 1;

size_t bodyLength(const std::string& head) {
  // Starting at a line break skips the request line. The case of the field's name does not matter,
  // and without the field the body counts as empty.
  for (size_t line = 0; (line = head.find("\r\n", line)) != head.npos; line += 2) {
    constexpr std::string_view field = "\r\nContent-Length:";
    if (strncasecmp(head.c_str() + line, field.data(), field.size()) == 0)
      return std::stoul(head.substr(line + field.size()));
  }
  return 0;
}

}  // namespace

void WebServer::open(int port) {
  // Clients that heed this variable come here directly, even where the machine sets a proxy.
  setenv("no_proxy", "127.0.0.1", 1);
  m_listener = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  const int yes = 1;
  // Lets reopen() take the same port at once, though old connections to it may still linger in the
  // system.
  setsockopt(m_listener, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  sockaddr_in place{};
  place.sin_family = AF_INET;
  place.sin_port = htons(static_cast<uint16_t>(port));
  place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof place;
  if (bind(m_listener, reinterpret_cast<sockaddr*>(&place), size) != 0 || listen(m_listener, 64) != 0)
    throw std::runtime_error("the test's web server can't listen");
  // For port 0 the system picks a free one, so the real number must be asked for. close() leaves
  // m_port alone for reopen().
  getsockname(m_listener, reinterpret_cast<sockaddr*>(&place), &size);
  m_port = ntohs(place.sin_port);
}

void WebServer::close() {
  for (const Connection& connection : m_connections) ::close(connection.socket);
  if (m_listener >= 0) ::close(m_listener);
  m_connections.clear();
  m_held.clear();
  // Makes serve() do nothing and a second close() harmless, such as the destructor's.
  m_listener = -1;
}

std::string WebServer::address() const { return "http://127.0.0.1:" + std::to_string(m_port) + "/"; }

std::vector<std::string> WebServer::bodiesTo(const std::string& path) const {
  std::vector<std::string> bodies;
  for (const Request& request : requests)
    if (request.path == path) bodies.push_back(request.body);
  return bodies;
}

void WebServer::serve() {
  if (m_listener < 0) return;
  std::vector<pollfd> sockets{{m_listener, POLLIN, 0}};
  for (const Connection& connection : m_connections) {
    // Asks for writability only when something waits; an idle socket is nearly always writable,
    // and poll would return at once.
    const int events = connection.waiting.empty() ? POLLIN : POLLIN | POLLOUT;
    sockets.push_back({connection.socket, static_cast<short>(events), 0});
  }
  if (poll(sockets.data(), sockets.size(), patienceMs) <= 0) return;
  for (int fresh; (fresh = accept4(m_listener, nullptr, nullptr, SOCK_CLOEXEC | SOCK_NONBLOCK)) >= 0;)
    m_connections.push_back({fresh});
  std::erase_if(m_connections, [this](Connection& connection) {
    if (exchange(connection)) return false;
    ::close(connection.socket);
    // The system gives closed socket numbers out again, so a held answer left here could reach a
    // stranger.
    std::erase_if(m_held, [&](const auto& held) { return held.first == connection.socket; });
    return true;
  });
}

bool WebServer::exchange(Connection& connection) {
  char part[65536];
  const ssize_t count = recv(connection.socket, part, sizeof part, 0);
  // Zero bytes mean that the other side has closed; EAGAIN only that nothing has come yet.
  if (count == 0 || (count < 0 && errno != EAGAIN)) return false;
  if (count > 0) connection.received.append(part, static_cast<size_t>(count));
  takeRequest(connection);
  if (connection.waiting.empty()) return true;
  // MSG_NOSIGNAL turns a broken connection into an error instead of a signal that ends the
  // process. What does not fit stays for the next serve().
  const ssize_t sent = send(connection.socket, connection.waiting.data(), connection.waiting.size(), MSG_NOSIGNAL);
  if (sent > 0) connection.waiting.erase(0, static_cast<size_t>(sent));
  return !connection.last || !connection.waiting.empty();
}

void WebServer::takeRequest(Connection& connection) {
  std::string& text = connection.received;
  const size_t headEnd = text.find("\r\n\r\n");
  if (headEnd == text.npos) return;
  // The head keeps its last line break. If it ends at 40 and names 5 bytes, the body starts at 44,
  // and nothing is taken before 49 bytes are there.
  const size_t bodyStart = headEnd + 4, length = bodyLength(text.substr(0, headEnd + 2));
  if (text.size() < bodyStart + length) return;
  // In "POST /hello HTTP/1.1" the space is at 4, so the method is the first 4 characters and the
  // path starts at 6, without its slash.
  const size_t path = text.find(" /") + 2;
  requests.push_back(
    {text.substr(0, path - 2), text.substr(path, text.find(' ', path) - path), text.substr(bodyStart, length)});
  text.erase(0, bodyStart + length);

  const auto known = answers.find(requests.back().path);
  // A copy, so a held answer stays as it was when the request came, even if the test changes
  // answers meanwhile.
  const WebAnswer found = known == answers.end() ? WebAnswer{.status = 404} : known->second;
  if (found.held) m_held.emplace_back(connection.socket, found);
  else answer(connection, found);
}

void WebServer::release() {
  for (const auto& [socket, held] : m_held)
    for (Connection& connection : m_connections)
      if (connection.socket == socket) answer(connection, held);
  m_held.clear();
}

void WebServer::answer(Connection& connection, const WebAnswer& answer) {
  connection.last = !answer.raw.empty();
  connection.waiting += answer.raw;
  if (connection.last) return;
  const std::string length = std::to_string(answer.body.size());
  // The connection stays open after such an answer, so the length alone tells the client where the
  // body ends.
  connection.waiting += "HTTP/1.1 " + std::to_string(answer.status) + " -\r\nContent-Length: " + length + "\r\n\r\n";
  connection.waiting += answer.body;
}
