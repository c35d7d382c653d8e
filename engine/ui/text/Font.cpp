#include "engine/ui/text/Font.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H
#include FT_STROKER_H
#include FT_TRUETYPE_TABLES_H
#include FT_TRUETYPE_TAGS_H

#include <algorithm>
#include <cmath>
#include <memory>
#include <stdexcept>
#include <string>
#include <unordered_map>

#include "engine/ui/text/Kerning.h"

namespace engine::ui {
namespace {

constexpr const char* kFamily = "Noto Sans CJK SC";
constexpr char32_t kLastKerned = 0x24F;  // Latin only: Chinese characters stand on a grid.

FT_Pos InSixtyFourths(float pixels) {
  return std::lround(pixels * 64);
}

struct FontFile {
  std::string path;
  int face = 0;
};

// FindFont returns the nearest font of the system if our own family is missing. That font may lack Chinese.
FontFile FindFont(FcConfig* fonts, bool bold) {
  using Pattern = std::unique_ptr<FcPattern, void (*)(FcPattern*)>;
  const Pattern wanted(FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, kFamily, FC_WEIGHT, FcTypeInteger,
                                      bold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR, nullptr),
                       FcPatternDestroy);
  FcConfigSubstitute(fonts, wanted.get(), FcMatchPattern);
  FcDefaultSubstitute(wanted.get());
  FcResult result{};
  const Pattern found(FcFontMatch(fonts, wanted.get(), &result), FcPatternDestroy);
  FcChar8* path = nullptr;
  if (!found || FcPatternGetString(found.get(), FC_FILE, 0, &path) != FcResultMatch)
    throw std::runtime_error(std::string("there is no font; please install ") + kFamily);
  FontFile file{reinterpret_cast<const char*>(path)};
  FcPatternGetInteger(found.get(), FC_INDEX, 0, &file.face);
  return file;
}

struct Weight {
  FT_Face face = nullptr;
  Kerning kerning{};
  std::unordered_map<char32_t, float> advances{};
  std::unordered_map<uint32_t, float> pairs{};

  void Open(FT_Library library, const FontFile& file) {
    if (FT_New_Face(library, file.path.c_str(), file.face, &face))
      throw std::runtime_error("cannot open the font " + file.path);
    FT_ULong size = 0;
    if (FT_Load_Sfnt_Table(face, TTAG_GPOS, 0, nullptr, &size)) return;
    std::vector<uint8_t> table(size);
    FT_Load_Sfnt_Table(face, TTAG_GPOS, 0, table.data(), &size);
    kerning = Kerning(std::move(table));
  }

  FT_UInt Glyph(char32_t character) const { return FT_Get_Char_Index(face, character); }
  float InEms(FT_Fixed units) const { return static_cast<float>(units) / face->units_per_EM; }
};

void Grow(FT_Library library, FT_Glyph& glyph, float pixels) {
  FT_Stroker stroker = nullptr;
  if (FT_Stroker_New(library, &stroker)) return;
  FT_Stroker_Set(stroker, InSixtyFourths(pixels), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
  FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
  FT_Stroker_Done(stroker);
}

GlyphPicture PictureOf(const FT_BitmapGlyphRec& glyph) {
  const FT_Bitmap& bitmap = glyph.bitmap;
  GlyphPicture picture{static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows), glyph.left, glyph.top};
  picture.coverage.reserve(bitmap.width * bitmap.rows);
  for (int y = 0; y < picture.height; ++y) {
    const uint8_t* row = bitmap.buffer + y * bitmap.pitch;
    picture.coverage.insert(picture.coverage.end(), row, row + picture.width);
  }
  return picture;
}

}  // namespace

struct Font::Faces {
  FT_Library library = nullptr;
  Weight weights[2];

  ~Faces() { FT_Done_FreeType(library); }
};

Font::Font() : faces_(std::make_unique<Faces>()) {
  if (FT_Init_FreeType(&faces_->library)) throw std::runtime_error("cannot start FreeType");
  const std::unique_ptr<FcConfig, void (*)(FcConfig*)> fonts(FcInitLoadConfigAndFonts(), FcConfigDestroy);
  for (const bool bold : {false, true}) faces_->weights[bold].Open(faces_->library, FindFont(fonts.get(), bold));
}

Font::~Font() = default;

float Font::Advance(char32_t character, bool bold) {
  Weight& weight = faces_->weights[bold];
  const auto [entry, isNew] = weight.advances.try_emplace(character);
  if (isNew) {
    FT_Fixed units = 0;
    FT_Get_Advance(weight.face, weight.Glyph(character), FT_LOAD_NO_SCALE, &units);
    entry->second = weight.InEms(units);
  }
  return entry->second;
}

float Font::Kern(char32_t first, char32_t second, bool bold) {
  if (std::max(first, second) > kLastKerned) return 0;
  Weight& weight = faces_->weights[bold];
  const auto [entry, isNew] = weight.pairs.try_emplace(first << 16 | second);
  if (isNew) entry->second = weight.InEms(weight.kerning.Between(weight.Glyph(first), weight.Glyph(second)));
  return entry->second;
}

GlyphPicture Font::Rasterise(char32_t character, bool bold, float pixelSize, float shift, float grow) {
  const Weight& weight = faces_->weights[bold];
  FT_Glyph glyph = nullptr;
  if (FT_Set_Char_Size(weight.face, 0, InSixtyFourths(pixelSize), 72, 72) ||
      FT_Load_Glyph(weight.face, weight.Glyph(character), FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) ||
      FT_Get_Glyph(weight.face->glyph, &glyph)) {
    return {};
  }
  if (grow > 0) Grow(faces_->library, glyph, grow);
  FT_Vector origin{InSixtyFourths(shift), 0};
  GlyphPicture picture;
  if (!FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, &origin, true)) {
    picture = PictureOf(*reinterpret_cast<FT_BitmapGlyph>(glyph));
  }
  FT_Done_Glyph(glyph);
  return picture;
}

}  // namespace engine::ui
