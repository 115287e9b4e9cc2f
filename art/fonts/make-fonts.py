#!/usr/bin/python3
"""Cuts the fonts that the game ships out of their full families. The results are committed, so this only runs when a
character is missing: add it below and run

    apt-get install fonts-noto-core fonts-noto-cjk-extra python3-fonttools python3-booleanoperations
    npm pack @expo-google-fonts/nunito && tar xf expo-google-fonts-nunito-*.tgz
    art/fonts/make-fonts.py package
"""
import pathlib
import sys
import tempfile

from booleanOperations.booleanGlyph import BooleanGlyph
from fontTools import merge, subset
from fontTools.pens.basePen import BasePen
from fontTools.pens.cu2quPen import Cu2QuPen
from fontTools.pens.ttGlyphPen import TTGlyphPen

here = pathlib.Path(__file__).parent
target = here.parent.parent / "data/fonts"
nunito = pathlib.Path(sys.argv[1])
noto = pathlib.Path("/usr/share/fonts/opentype/noto/NotoSansCJK-Light.ttc")
noto_world = pathlib.Path("/usr/share/fonts/truetype/noto")


def table(codec, first, last):
    """All characters of an East Asian standard whose first byte lies in that range."""
    found = set()
    for lead in range(first, last + 1):
        for trail in range(0x40, 0xFF):
            try:
                found.update(bytes([lead, trail]).decode(codec))
            except UnicodeDecodeError:
                pass
    return found


def span(first, last):
    return {chr(code) for code in range(ord(first), ord(last) + 1)}


class CubicPen(BasePen):
    """Hands a letter on with all its curves cubic."""

    def __init__(self, glyphs, target):
        super().__init__(glyphs)
        self._moveTo, self._lineTo = target.moveTo, target.lineTo
        self._curveToOne, self._closePath = target.curveTo, target.closePath


def remove_overlaps(font):
    """Melts the strokes of each letter together: distance fields need plain outlines."""
    drawn = font.getGlyphSet()
    plain = {}
    for name in font.getGlyphOrder():
        letter, pen = BooleanGlyph(), TTGlyphPen(None)
        drawn[name].draw(CubicPen(drawn, letter.getPen()))
        letter.union(None).draw(Cu2QuPen(pen, max_err=1))
        plain[name] = pen.glyph()
    for name, glyph in plain.items():
        font["glyf"][name] = glyph
        glyph.recalcBounds(font["glyf"])


def cut(source, number, characters, features, result):
    options = subset.Options(font_number=number, hinting=False, layout_features=features, notdef_outline=True)
    options.drop_tables += ["vhea", "vmtx", "VORG", "BASE", "DSIG"]
    font = subset.load_font(source, options)
    cutter = subset.Subsetter(options)
    cutter.populate(text="".join(sorted(characters)))
    cutter.subset(font)
    if "glyf" in font:
        remove_overlaps(font)
    subset.save_font(font, target / result, options)


# Latin with the accents of all European languages, Greek letters used as signs, Cyrillic, punctuation, currencies.
western = span(" ", "\u024f") | span("Ѐ", "ӿ") | span("‐", "›") | set("€₽№™•…←↑→↓−∞≈≠≤≥")
eastern = (
    table("gb2312", 0xA1, 0xF7)  # Simplified Chinese, all of it: players type names
    | table("big5", 0xA1, 0xC6)  # Traditional Chinese, the frequently used part
    | table("euc_jp", 0xA1, 0xF4) | set("𠮟塡剝頰")  # Japanese
    | span("가", "힣")  # Korean
    | set("∞♥♪★☆")
)
cut(nunito / "800ExtraBold/Nunito_800ExtraBold.ttf", -1, western, ["kern", "mark", "mkmk", "ccmp", "locl"], "Nunito.ttf")
# The same character differs between languages: "locl" keeps all its forms.
cut(noto, 2, eastern, ["locl", "ccmp"], "NotoSansCJK.otf")

# Players name their dogs in the letters of other languages too.
world = {
    "NotoSans": span("Ͱ", "Ͽ") | span("Ḁ", "ỿ"),  # Greek, Vietnamese
    "NotoSansHebrew": span("ְ", "ת") | {" "},
    "NotoSansArabic": span("؀", "ۿ"),
    "NotoSansThai": span("ก", "๛"),
    "NotoSansDevanagari": span("ऀ", "ॿ"),
    "NotoSansArmenian": span("Ա", "֏"),
    "NotoSansGeorgian": span("ა", "ჿ"),
}
with tempfile.TemporaryDirectory() as parts:
    files = []
    for family, characters in world.items():
        files.append(f"{parts}/{family}.ttf")
        cut(noto_world / f"{family}-Bold.ttf", -1, characters, ["*"], files[-1])
    merge.Merger().merge(files).save(target / "NotoSans.ttf")

# All are under the SIL Open Font License; only the first line, the copyright, differs.
licence = (nunito / "LICENSE_FONT").read_text()
(target / "Nunito-LICENSE.txt").write_text(licence)
adobe = "Copyright 2014-2021 Adobe (http://www.adobe.com/). Noto is a trademark of Google Inc."
(target / "NotoSansCJK-LICENSE.txt").write_text(adobe + licence[licence.index("\n"):])
google = "Copyright 2010-2020 Google LLC. Noto is a trademark of Google Inc."
(target / "NotoSans-LICENSE.txt").write_text(google + licence[licence.index("\n"):])
