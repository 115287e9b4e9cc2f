"""Reads an MS-NRBF stream and compares its tree with the same tree in JSON. Written from the published format, so that
the game's reader and writer cannot agree on a mistake."""
import json
import struct
import sys


class Enumeration(int):
    name = ""


class Reader:
    # Boolean, Byte, Double, Int16, Int32, Int64, SByte, Single, UInt16, UInt32, UInt64
    NUMBERS = {1: "?", 2: "B", 6: "d", 7: "h", 8: "i", 9: "q", 10: "b", 11: "f", 14: "H", 15: "I", 16: "Q"}

    def __init__(self, data):
        self.data, self.at = data, 0
        self.objects, self.classes, self.libraries = {}, {}, {}

    def number(self, kind):
        form = "<" + self.NUMBERS[kind]
        self.at += struct.calcsize(form)
        return struct.unpack_from(form, self.data, self.at - struct.calcsize(form))[0]

    def byte(self):
        return self.number(2)

    def int(self):
        return self.number(8)

    def text(self):
        length = shift = 0
        while True:
            byte = self.byte()
            length |= (byte & 127) << shift
            shift += 7
            if byte < 128:
                break
        self.at += length
        return self.data[self.at - length:self.at].decode("utf-8")

    def details(self, kind):
        if kind in (0, 7):
            return self.byte()
        if kind == 3:
            return self.text()
        if kind == 4:
            return self.text(), self.libraries[self.int()]

    def value(self, kind, details):
        return self.number(details) if kind == 0 else self.record()

    def members(self, number, described):
        name, members = described
        self.classes[number] = described
        self.objects[number] = found = {"": name}
        for member, kind, details in members:
            found[member] = self.value(kind, details)
        return found

    def record(self):
        record = self.byte()
        if record == 1:
            number = self.int()
            return self.members(number, self.classes[self.int()])
        if record in (4, 5):
            number, name = self.int(), self.text()
            names = [self.text() for _ in range(self.int())]
            kinds = [self.byte() for _ in names]
            members = [(member, kind, self.details(kind)) for member, kind in zip(names, kinds)]
            if record == 5:
                assert self.libraries[self.int()] == "GameLogic, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null"
            return self.members(number, (name, members))
        if record == 6:
            number = self.int()
            self.objects[number] = text = self.text()
            return text
        if record == 7:
            number, shape, dimensions, length, kind = self.int(), self.byte(), self.int(), self.int(), self.byte()
            assert (shape, dimensions) == (0, 1)
            details = self.details(kind)
            self.objects[number] = entries = [self.value(kind, details) for _ in range(length)]
            return entries
        if record == 8:
            return self.number(self.byte())
        if record == 9:
            return Reference(self.int())
        if record == 10:
            return None
        if record == 12:
            number = self.int()
            self.libraries[number] = self.text()
            return self.record()
        if record == 15:
            number, length, kind = self.int(), self.int(), self.byte()
            self.objects[number] = [self.number(kind) for _ in range(length)]
            return self.objects[number]
        if record == 17:
            number, length = self.int(), self.int()
            self.objects[number] = [self.record() for _ in range(length)]
            return self.objects[number]
        assert record == 11, f"record {record} at byte {self.at}"
        return End

    def read(self):
        assert self.byte() == 0
        root = self.int()
        assert (self.int(), self.int(), self.int()) == (-1, 1, 0)
        while self.record() is not End:
            pass
        assert self.at == len(self.data)
        return self.plain(self.objects[root])

    def plain(self, value):
        """The tree as the game's programmers see it: lists as lists, enumerations as numbers with a name."""
        if isinstance(value, Reference):
            value = self.objects[value]
        if isinstance(value, list):
            return [self.plain(entry) for entry in value]
        if not isinstance(value, dict):
            return value
        if "_items" in value:
            return self.plain(value["_items"])[:value["_size"]]
        if "value__" in value:
            number = Enumeration(value["value__"])
            number.name = value[""]
            return number
        return {member: self.plain(entry) for member, entry in value.items() if member}


class Reference(int):
    pass


class End:
    pass


names = {}


def compare(here, there, path):
    """`there` is the tree in JSON. It has single precision as the shortest decimals, and enumerations by name."""
    if isinstance(here, Enumeration):
        same = names.setdefault((here.name, int(here)), there) == there
    elif isinstance(here, float):
        same = struct.pack("<f", here) == struct.pack("<f", there)
    elif isinstance(here, dict) and isinstance(there, dict):
        same = list(here) == list(there)
        for member in here if same else ():
            compare(here[member], there[member], f"{path}.{member}")
    elif isinstance(here, list) and isinstance(there, list):
        same = len(here) == len(there)
        for i, entry in enumerate(here if same else ()):
            compare(entry, there[i], f"{path}[{i}]")
    else:
        same = type(here) is type(there) and here == there
    assert same, f"{path} is {str(here)[:200]}, not {str(there)[:200]}"


with open(sys.argv[1], "rb") as stream, open(sys.argv[2], encoding="utf-8") as expected:
    compare(Reader(stream.read()).read(), json.load(expected), "")
assert len(set(names.values())) > 0 and len(names) == len({(name, text) for (name, _), text in names.items()})
