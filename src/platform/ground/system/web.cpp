/*
 * Sends form posts and opens byte streams over libcurl's multi interface, driven from the frame. A
 * Transfer wraps one easy handle; Request collects a whole answer, Stream hands it out in pieces.
 * advanceWebRequests() moves them on and calls finish() on those that are over; a read can also
 * let a paused stream go on. After end() the handle is gone, while bytes, length and error stay.
 */
#include "platform/ground/system/web.h"

#include "platform/ground/system/run.h"

#include <curl/curl.h>

#include <algorithm>

namespace platform {

namespace {

constexpr size_t longestAnswer = 16 << 20;
constexpr size_t mostWaiting = 16 << 20;  // of a stream that nobody reads: then the server has to wait
constexpr long redirects = 5;

using Multi = std::shared_ptr<CURLM>;

// Requests of a run share their connections. One that outlives the run keeps them until it is dropped.
struct Web {
  Multi multi;
  const Multi& connections() {
    static const CURLcode once = curl_global_init(CURL_GLOBAL_DEFAULT);
    if (once == CURLE_OK && !multi) multi = Multi(curl_multi_init(), curl_multi_cleanup);
    return multi;
  }
};

class Transfer {
public:
  Transfer() : m_multi(single<Web>().connections()), m_easy(curl_easy_init()) {}
  ~Transfer() { stop(); }
  Transfer(const Transfer&) = delete;

  void start(const std::string& url) {
    if (!isWebAddress(url)) return end("not a web address");
    set(CURLOPT_URL, url.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_TCP_KEEPALIVE, 1L);
    set(CURLOPT_QUICK_EXIT, 1L);  // dropping a request never waits for a name server
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_WRITEFUNCTION, received);
    if (curl_multi_add_handle(m_multi.get(), m_easy) != CURLM_OK) end("out of resources");
  }

  // Has to come before start(). The fields a with "x y" and b with "1&2" become a=x%20y&b=1%262.
  // The size is set first, because curl copies the text at once and by that size.
  void post(const WebForm& form) {
    std::string text;
    for (const auto& [name, value] : form) {
      if (!text.empty()) text += '&';
      text += escaped(name) + "=" + escaped(value);
    }
    set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(text.size()));
    set(CURLOPT_COPYPOSTFIELDS, text.c_str());
  }

  // A silence of 2500 ms becomes 2 whole seconds for the low speed check, and anything under one
  // second becomes 1, as 0 would switch the check off. Connecting keeps its milliseconds.
  void beStream(int silenceMs) {
    stream = true;
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, redirects);
    set(CURLOPT_CONNECTTIMEOUT_MS, long{silenceMs});
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    set(CURLOPT_LOW_SPEED_TIME, std::max(1L, long{silenceMs} / 1000));
  }

  // Texts of the library's own, without anything that it learned of this request.
  void finish(CURLcode outcome) {
    // Asked before end(), which cleans up the handle. A redirect that was not followed also ends
    // as an error, such as "HTTP status 302".
    const long answered = status();
    if (!m_refusal.empty()) end(m_refusal);
    else if (outcome != CURLE_OK) end(curl_easy_strerror(outcome));
    else end(answered / 100 == 2 ? "" : "HTTP status " + std::to_string(answered));
  }

  void end(std::string error) {
    m_done = true;
    m_error = std::move(error);
    stop();
  }

  void goOn() {
    if (m_easy) curl_easy_pause(m_easy, CURLPAUSE_CONT);
  }

  int64_t length() {
    if (m_easy) curl_easy_getinfo(m_easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &m_length);
    return m_length;
  }

  bool done() const { return m_done; }
  const std::string& error() const { return m_error; }
  std::vector<uint8_t> bytes;
  bool stream = false;

private:
  template<class V> void set(CURLoption option, V value) { curl_easy_setopt(m_easy, option, value); }

  static std::string escaped(const std::string& text) {
    if (text.empty()) return {};
    char* result = curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size()));
    std::string copy = result ? result : "";
    curl_free(result);
    return copy;
  }

  long status() const {
    long code = 0;
    curl_easy_getinfo(m_easy, CURLINFO_RESPONSE_CODE, &code);
    return code;
  }

  static size_t received(const char* data, size_t size, size_t count, void* self) {
    return static_cast<Transfer*>(self)->take({reinterpret_cast<const uint8_t*>(data), size * count});
  }

  // What comes with a failure is not kept.
  size_t take(std::span<const uint8_t> data) {
    if (status() / 100 != 2) return data.size();
    // The piece is not taken, and curl offers it again after goOn(). The check comes before
    // adding, so bytes may pass the limit by one piece.
    if (stream && bytes.size() >= mostWaiting) return CURL_WRITEFUNC_PAUSE;
    // An answer of exactly 16777216 bytes still fits. A handle must not be removed inside curl's
    // callback, so the reason is only stored; returning 0 makes curl fail the transfer, and
    // finish() prefers m_refusal to curl's own text.
    if (!stream && bytes.size() + data.size() > longestAnswer) {
      m_refusal = "the answer is too long";
      return 0;
    }
    bytes.insert(bytes.end(), data.begin(), data.end());
    return data.size();
  }

  void stop() {
    if (!m_easy) return;
    length();
    // curl wants a handle out of the multi handle before it is cleaned up. m_easy then turns null,
    // so a second stop() does nothing.
    curl_multi_remove_handle(m_multi.get(), m_easy);
    curl_easy_cleanup(m_easy);
    m_easy = nullptr;
  }

  Multi m_multi;
  CURL* m_easy;
  curl_off_t m_length = -1;
  bool m_done = false;
  std::string m_error, m_refusal;
};

class Request : public WebRequest {
public:
  Transfer transfer;
  bool done() const override { return transfer.done(); }
  const std::string& error() const override { return transfer.error(); }
  std::span<const uint8_t> body() const override {
    if (transfer.error().empty()) return transfer.bytes;
    return {};
  }
};

class Stream : public WebStream {
public:
  Stream(const std::string& url, int silenceMs) {
    m_transfer.beStream(silenceMs);
    m_transfer.start(url);
  }
  int64_t length() override { return m_transfer.length(); }
  std::optional<std::vector<uint8_t>> read(size_t most) override {
    std::vector<uint8_t>& waiting = m_transfer.bytes;
    // None means wait; an empty piece means the end, so most has to be above 0. Bytes that came
    // before an error are still handed out.
    if (waiting.empty() && !m_transfer.done()) return std::nullopt;
    const auto end = waiting.begin() + static_cast<ptrdiff_t>(std::min(most, waiting.size()));
    std::vector<uint8_t> piece(waiting.begin(), end);
    waiting.erase(waiting.begin(), end);
    // goOn() may deliver held back data into the same vector at once, so it comes after the erase.
    if (!m_transfer.done()) m_transfer.goOn();
    return piece;
  }
  const std::string& error() const override { return m_transfer.error(); }
  void abort() override {
    if (!m_transfer.done()) m_transfer.end("aborted");
  }

private:
  Transfer m_transfer;
};

}  // namespace

bool isWebAddress(const std::string& url) {
  CURLU* parts = curl_url();
  char* scheme = nullptr;
  const bool whole = curl_url_set(parts, CURLUPART_URL, url.c_str(), 0) == CURLUE_OK &&
                     curl_url_get(parts, CURLUPART_SCHEME, &scheme, 0) == CURLUE_OK;
  // scheme is null unless whole, so whole is tested first. Without flags curl refuses an address
  // that has no scheme.
  const bool web = whole && (std::string_view(scheme) == "http" || std::string_view(scheme) == "https");
  curl_free(scheme);
  curl_url_cleanup(parts);
  return web;
}

std::shared_ptr<WebRequest> webPost(const std::string& url, const WebForm& form) {
  const auto request = std::make_shared<Request>();
  request->transfer.post(form);
  request->transfer.start(url);
  return request;
}

std::shared_ptr<WebStream> webStream(const std::string& url, int silenceMs) {
  return std::make_shared<Stream>(url, silenceMs);
}

void advanceWebRequests() {
  // The member, not connections(), so that a run without requests makes none.
  const Multi& multi = single<Web>().multi;
  if (!multi) return;
  int running = 0;
  curl_multi_perform(multi.get(), &running);
  while (const CURLMsg* message = curl_multi_info_read(multi.get(), &running)) {
    if (message->msg != CURLMSG_DONE) continue;
    // Copied before finish(), which removes the handle and with it the message.
    const CURLcode outcome = message->data.result;
    Transfer* transfer = nullptr;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
    transfer->finish(outcome);
  }
}

}  // namespace platform
