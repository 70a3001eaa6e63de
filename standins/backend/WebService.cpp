/*
 * Answers one GET per connection on top of Listener. Bytes are gathered until the blank line that
 * ends the headers, then the page for the path is written and the line hangs up. An exception on
 * the way gets no answer: Listener catches it and hangs up.
 */
#include "standins/backend/WebService.h"

#include <sstream>

#include "engine/base/Format.h"

namespace LocalBackEnd {

namespace {

constexpr size_t largestRequest = 16 << 10;

std::string PathIn(const std::string& request) {
    std::istringstream words(request);
    std::string method, target;
    words >> method >> target;
    if (method != "GET") throw std::runtime_error("only pages can be had");
    // The query is cut off: "/a?b=1" gives "/a".
    return target.substr(0, target.find('?'));
}

std::string Written(const WebService::Page& page) {
    return Format("HTTP/1.1 {0} \r\nContent-Type: {1}\r\nContent-Length: {2}\r\nConnection: close\r\n\r\n{3}",
                  page.status, page.type, page.body.size(), page.body);
}

}  // namespace

WebService::WebService(const Certificate& certificate, int port, std::function<Page(const std::string&)> get)
    : m_listener(certificate, port, [get = std::move(get)](Line& line) -> Listener::Receiver {
          // Each connection has its own receiver with its own request text, which is kept between
          // calls because the lambda is mutable.
          return [&line, get, request = std::string()](std::string_view bytes) mutable {
              request += bytes;
              if (request.size() > largestRequest)
                  throw std::runtime_error("a request for a page is endless");
              if (request.find("\r\n\r\n") == std::string::npos) return false;
              line.Write(Written(get(PathIn(request))));
              line.HangUp();
              return true;
          };
      }) {}

}  // namespace LocalBackEnd
