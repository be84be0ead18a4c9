// Web requests against a real server on this machine: a good one, a dead one, and some that lie.
#include "platform/ground/system/web.h"
#include "harness/test_run.h"
#include "harness/web_server.h"

#include <gmock/gmock.h>

namespace {

using namespace platform;
using testing::ElementsAre;
using testing::MatchesRegex;

// The server is turned only from until(), so a test that needs an answer has to wait through it or
// through the helpers built on it.
class Web : public testing::Test {
protected:
  // Asks before it turns anything, so a condition that already holds costs no frame. The frames
  // last 0 seconds, and the bound of 20000 turns a lost answer into a failed check instead of a
  // hang.
  template<class Holds> bool until(Holds holds) {
    for (int i = 0; i < 20000; ++i) {
      if (holds()) return true;
      server.serve();
      run.frames(1, 0);
    }
    return false;
  }
  std::string outcome(const WebRequest& request) {
    if (!until([&] { return request.done(); })) return "never done";
    if (!request.error().empty()) return "error: " + request.error();
    return {request.body().begin(), request.body().end()};
  }
  // A piece that is absent means nothing has come yet; a piece that is present but empty marks the
  // end, after a failure too. Mixing up the two would cut the text short or wait in vain.
  std::string readAll(WebStream& stream) {
    std::string all;
    until([&] {
      const auto piece = stream.read(50'000);
      if (piece) all.append(piece->begin(), piece->end());
      return piece && piece->empty();
    });
    return all;
  }
  TestRun run;
  WebServer server;
};

TEST_F(Web, PostsItsFieldsInOrderAndFullyEncoded) {
  server.answers["troop"] = {.body = "taken"};
  // The names are not in alphabetical order, so sorting them would show. A space has to become %20
  // rather than a plus, and the two bytes C3 BC of one letter become %C3%BC.
  const auto request = webPost(server.address() + "troop", {{"b", "+/= &"}, {"a", "Gr\xC3\xBC\xC3\x9F"}, {"c", ""}});
  EXPECT_FALSE(request->done());
  EXPECT_EQ(outcome(*request), "taken");
  EXPECT_THAT(server.bodiesTo("troop"), ElementsAre("b=%2B%2F%3D%20%26&a=Gr%C3%BC%C3%9F&c="));
  EXPECT_EQ(server.requests[0].method, "POST");
}

TEST_F(Web, EndsWithAPlainErrorWhateverTheServerDoes) {
  const struct {
    WebAnswer answer;
    const char* outcome;
  } cases[] = {
    {{.status = 404, .body = "secret"}, "error: HTTP status 404"},
    {{.status = 500}, "error: HTTP status 500"},
    {{.raw = "HTTP/1.1 302 -\r\nLocation: /elsewhere\r\nContent-Length: 0\r\n\r\n"}, "error: HTTP status 302"},
    {{.raw = "HTTP/1.1 200 -\r\nContent-Length: 100\r\n\r\ncut off"}, "error: Transferred a partial file"},
    {{.raw = "no web server at all\r\n\r\n"}, "error: Unsupported protocol"},
    {{.raw = "HTTP/1.1 200 -\r\nContent-Length: 99999999\r\n\r\n" + std::string(17 << 20, 'x')},
     "error: the answer is too long"},
  };
  for (const auto& [answer, expected] : cases) {
    server.answers["here"] = answer;
    EXPECT_EQ(outcome(*webPost(server.address() + "here", {{"password", "secret"}})), expected);
  }
  // Has to come after the cases above, which need the server; from here on the same address
  // refuses connections.
  server.close();
  // The library has said "Couldn't" and "Could not".
  EXPECT_THAT(outcome(*webPost(server.address() + "here", {})), MatchesRegex("error: Could.* connect to server"));
  for (const char* address : {"", "here", "ftp://127.0.0.1/x", "file:///etc/passwd", "http://"})
    EXPECT_EQ(outcome(*webPost(address, {})), "error: not a web address") << address;
  // The word was both a posted password and the body of the 404 answer, so this covers what is
  // sent and what is received.
  EXPECT_EQ(run.logged("secret"), 0);
}

TEST_F(Web, ADroppedRequestIsGone) {
  server.answers["slow"] = {.body = "late", .held = true};
  auto request = webPost(server.address() + "slow", {});
  // The request must have reached the server before it is dropped, or the release below would have
  // no answer to send.
  ASSERT_TRUE(until([&] { return !server.requests.empty(); }));
  request = nullptr;
  server.release();
  run.frames(3);
  auto kept = webPost(server.address() + "slow", {});
  run.end();  // one that outlives the run stays as it is
  EXPECT_FALSE(kept->done());
}

TEST_F(Web, AStreamGivesALongAnswerInPieces) {
  const std::string text(300'000, 's');
  server.answers["long"] = {.body = text};
  const auto stream = webStream(server.address() + "long", 10'000);
  EXPECT_EQ(stream->length(), -1);
  // Compared outside EXPECT_EQ so that a failure does not print 300,000 characters.
  EXPECT_TRUE(readAll(*stream) == text);
  EXPECT_EQ(stream->length(), 300'000);
  EXPECT_EQ(stream->error(), "");

  server.answers["long"].held = true;
  const auto aborted = webStream(server.address() + "long", 10'000);
  aborted->abort();
  // An aborted stream reads as ended at once, although the server still holds its answer.
  EXPECT_TRUE(aborted->read(10)->empty());
  EXPECT_EQ(aborted->error(), "aborted");
}

TEST_F(Web, AStreamFollowsToAnotherPlaceOfTheWeb) {
  server.answers["old"] = {.raw = "HTTP/1.1 301 -\r\nLocation: /new\r\nContent-Length: 0\r\n\r\n"};
  server.answers["new"] = {.body = "found"};
  EXPECT_EQ(readAll(*webStream(server.address() + "old", 10'000)), "found");
  server.answers["old"] = {.raw = "HTTP/1.1 301 -\r\nLocation: file:///etc/passwd\r\nContent-Length: 0\r\n\r\n"};
  const auto misled = webStream(server.address() + "old", 10'000);
  EXPECT_EQ(readAll(*misled), "");
  EXPECT_EQ(misled->error(), "Unsupported protocol");
}

}  // namespace
