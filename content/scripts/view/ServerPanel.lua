-- The list of servers. It is opened with a function that gets the chosen one.
ServerPanel = Panel.new("ui/ServerPanel", Layer.TIP)

function ServerPanel:onOpen(widgets)
    self:onClick(widgets.closeBtn, self.close)
    self.rows = {}
    local example = widgets.serverList:Child("row")
    for _, server in ipairs(Servers.all()) do
        local row = example:Copy(widgets.serverList)
        row:SetActive(true)
        self:onClick(row, self.choose, server)
        table.insert(self.rows, { node = row, server = server })
    end
end

function ServerPanel:show(widgets)
    widgets.txtLastServer.Content = Texts.of(Servers.last().name)
    for _, row in ipairs(self.rows) do
        row.node:Child("name"):Get(TextMulti).Content = Texts.of(row.server.name)
        row.node:Child("state"):Get(TextMulti).Content = Texts.of(row.server.state)
        Servers.measure(row.server, self, function(_, latency)
            if self.widgets then row.node:Child("latency"):Get(TextMulti).Content = latency end
        end)
    end
end

function ServerPanel:choose(server)
    self.data(server)
    self:close()
end
