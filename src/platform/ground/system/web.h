// Requests to web servers, over http or https with checked certificates. They run beside the frames: nothing here waits
// for a server. An answer that is no success (2xx), or is longer than 16 MiB, ends a request with an error.
//
//   const auto request = webPost("https://example.org/troop", {{"unit", "111001"}});
//   while (!request->done()) co_await nextFrame();
//
// There is no time limit. Whoever waits no longer drops the request, and that ends it. Addresses, forms and answers are
// never logged, and error texts hold none of them.
#pragma once

#include "platform/ground/system/files.h"

#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace platform {

bool isWebAddress(const std::string& url);  // absolute, http or https

using WebForm = std::vector<std::pair<std::string, std::string>>;
std::shared_ptr<WebRequest> webPost(const std::string& url, const WebForm&);  // follows no redirect

// A long answer, taken piece by piece. It ends with an error when the server is silent for so long.
class WebStream {
public:
  virtual ~WebStream() = default;
  virtual int64_t length() = 0;                                       // -1 as long as it is unknown
  virtual std::optional<std::vector<uint8_t>> read(size_t most) = 0;  // none: nothing there yet; empty: the end
  virtual const std::string& error() const = 0;                       // empty: none so far
  virtual void abort() = 0;
};
std::shared_ptr<WebStream> webStream(const std::string& url, int silenceMs);

void advanceWebRequests();  // by the run, at the start of each frame

}  // namespace platform
