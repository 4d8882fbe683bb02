#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Lumen {

// Fields as a browser posts them. They keep their order, and names may repeat.
class WebForm {
 public:
  WebForm& Add(std::string name, std::string value);
  // One of these turns the whole form into multipart data.
  WebForm& AddBytes(std::string name, std::string bytes);

  struct Encoded {
    std::string Type;
    std::string Body;
  };
  Encoded Encode() const;

 private:
  struct Field {
    std::string Name;
    std::string Value;
    bool IsFile;
  };

  Encoded EncodeMultipart() const;

  std::vector<Field> fields_;
};

}  // namespace Lumen
